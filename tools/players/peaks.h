#pragma once
// How far heroes and gear can be raised, as the loaded tables tell it.

namespace Tavik {

struct Peak {
    int level = 0, grade = 0;

    static Peak ofHeroes();
    static Peak ofGear();
};

}
