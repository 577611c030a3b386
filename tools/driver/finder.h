#pragma once
// How the driver finds its way on the canvas.
//
// A panel is named as its file is: "Settings", or "UI/Popups/Settings". A path leads on from there. Its steps
// may leave out any objects between them, so the path of an element will do, however its view is built:
//
//   closeButton   the nearest object of that name or Namespace
//   2             the third entry of a list, counted as one reads; of a long list, among those with a view
//   =Yes          the label that says exactly this; tapping it taps its button
//
// What is active goes before what is not.
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

// Empty where there is no such thing.
Ref<SceneObject> findOnPanel(std::string_view panel, std::string_view path);
// The active views of entries below it, as one reads.
std::vector<SceneObject*> entriesOf(const SceneObject& list);

// The objects at and below it that are drawn, in the order of painting.
std::vector<SceneObject*> shownIn(const SceneObject& tree);
// The part of its box that is on the screen and not cut off; none where it is not drawn.
std::optional<Rect> seenPartOf(const SceneObject& object);

// What takes one of these gestures for an object: itself, else the first such thing that is shown in it, else
// the nearest around it.
Ref<SceneObject> controlFor(SceneObject& object, int gestures);
// A point of the canvas at which the gesture arrives there; none where it is covered, cut off or has no size.
std::optional<Vec2> pointToReach(SceneObject& object, int gestures);

}
