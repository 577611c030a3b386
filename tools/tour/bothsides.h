#pragma once
// Logic and view share nothing but names, so a slip in one goes unnoticed by both. This holds them against
// each other, over several states of a panel and all entries of its lists, and finds
//
//   - what the logic sets, and the view shows in none of them;
//   - what the view cannot do without, and the logic sets in none: a text's variable, a list, a state, the
//     length of a bar, a picture, the "enable" of a dot, a callback for a button;
//   - values of another type than their binder takes.
#include <map>
#include <set>

#include "reactive/event.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

class BothSides {
public:
    BothSides();
    void note(const SceneObject& panel);  // as it is now
    std::vector<std::string> gaps() const;

    // What is known of one kind of view: a panel, or the entries of a list. Names are "path.name".
    struct Names {
        std::set<std::string> set, wanted;  // by the logic: all that it has set, and those that need a view
        std::set<std::string> shown, awaited;  // by the view: all that it takes, and those that it needs
        std::set<std::string> elements;        // the paths for which it has an object
        std::set<std::string> unshownOnPurpose, unsetOnPurpose;
    };

private:
    std::map<std::string, Names> _views;
    std::set<std::string> _mismatches;
    Registration _listening;
};

}
