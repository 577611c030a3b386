#pragma once
// How people who make no plan turn what they own into a stronger team: they follow the dots and marks that
// the pages show. Training is the same for who has thought it through.
namespace Tavik {

struct Habits {
    bool isBeginner = false;  // he merges whoever has a mark, and keeps nobody for later

    void mergeHeroes() const;
    void pickTeam() const;  // leads with whom he has begun, until somebody is clearly stronger
    void wearGear() const;
    // Talents, then levels: the leader's as far as they go, the others' in turn, and gear.
    void spend() const;
};

}
