/*
 * Registers the design tools' components with the engine's component types in one call, those that
 * merely mark their objects included.
 */
#include "run/designtools/package.h"

#include "run/designtools/blendanimationtester.h"
#include "run/designtools/skillsimulator.h"
#include "run/designtools/testscene.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerDesignTools() {
    ComponentTypes::add<DebugSkillDeploySimulator, SkeletonBlendAnimationTester, VoFPSCounter, GRCheatObject,
                        GloamrunGameDesignSceneManager, TestBed, FrameRateDrawer>();
}

}
