/*
 * Gives the readable name of a type known only at run time, or the mangled one where demangling
 * fails.
 */
#include "basics/typename.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace runtime {

std::string typeName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    std::string text = name ? name.get() : type.name();
    // Shortened in place: the write position never passes the read position.
    text.resize(dropScopes(text, text.data()));
    return text;
}

}
