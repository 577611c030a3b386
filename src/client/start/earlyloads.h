#pragma once
// Pictures and tunes are rendered from text, which takes a worker a while. Here they are asked for before
// anybody needs them, so that neither a page nor a battle has to wait.

namespace Tavik {

// What the player meets until the home page is there.
void loadForTheStart();
// All other pictures: those of the battles and of the pages behind the home page. Does nothing where no
// player looks: a test or a tool loads what it needs.
void loadForLater();

}
