#pragma once

namespace Tavik {

void registerAnimationBinders();  // clips, animators, tweens

}
