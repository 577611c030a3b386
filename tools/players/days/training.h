#pragma once
// How a sensible player turns what he owns into a stronger team. He stays true to his first leader, keeps the
// best copy of every other hero, and merges the rest into them.
namespace Tavik::Training {

void promoteHeroes(int topGrade);
void fillTeam();
void mergeAndWearGear();
void buyLevelsAndTalents();  // always what is cheapest for what it brings

}
