/*
 * Swaps the marks in a finished number for those in one shared, changeable set.
 */
#include "core/text/localnumber.h"

namespace Tavik {

NumberMarks& numberMarks() {
    static auto& marks = *new NumberMarks;
    return marks;
}

std::string withLocalMarks(std::string_view number) {
    std::string text;
    // A single pass, so that a mark just put in is not swapped again: with German marks 1,250.5
    // becomes 1.250,5.
    for (char letter : number) {
        if (letter == '.')
            text += numberMarks().decimal;
        else if (letter == ',')
            text += numberMarks().group;
        else if (letter == '%')
            text += numberMarks().percent;
        else
            text += letter;
    }
    return text;
}

}
