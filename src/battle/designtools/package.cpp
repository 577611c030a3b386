/*
 * Adds the design tools' component types to ComponentTypes in one call; a further type joins them
 * by being named in the template list.
 */
#include "battle/designtools/package.h"

#include "battle/designtools/blendanimationtester.h"
#include "battle/designtools/skillsimulator.h"
#include "battle/designtools/testscene.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerDesignTools() {
    ComponentTypes::add<DebugSkillDeploySimulator, SkeletonBlendAnimationTester, VoFPSCounter, GRCheatObject,
                        GloamrunGameDesignSceneManager, TestBed, FrameRateDrawer>();
}

}
