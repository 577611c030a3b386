#pragma once
// The packages of the runtime. Each folder has one list of the asset kinds and components that it brings; a
// program that loads files calls them all, once.

namespace runtime {

void registerRuntime();

void registerTrees();      // assets/: object trees
void registerDrawing();    // draw/: atlases, materials, cameras, sprites
void registerText();       // text/: fonts, texts in the world
void registerCanvas();     // canvas/: pictures, texts and lists over the world
void registerEffects();    // effects/: particles, trails
void registerFigures();    // figures/: what stands, walks and strikes
void registerAnimation();  // animation/: clips, their player, animators
void registerBehaviour();  // behaviour/: trees of tasks by which objects act
void registerAudio();      // audio/: sounds, mixers, sources
void registerInput();      // input/: what keys, pads and touches mean
void registerPhysics();    // physics/: bodies and colliders

}
