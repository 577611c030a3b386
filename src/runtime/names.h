/*
 * Declares engine types ahead and lifts them, together with types of the included headers, into
 * four game namespaces through one macro. Each namespace gets the same using-declarations, so a
 * type stays one and the same wherever it is named. A new name has to be declared in `runtime`
 * first and then put into the macro's list.
 */
#pragma once
// The everyday names of the engine, brought into the namespaces of the game. Most are names only: include
// the header of what you use.
#include "basics/names.h"
#include "runtime/layers.h"
#include "runtime/ref.h"
#include "runtime/time/routine.h"
#include "runtime/vector.h"

namespace runtime {
// A type declared ahead is enough for pointers, references and function declarations; a member
// held by value needs the full definition.
class Actor;
class AssetReference;
class Assets;
class AudioSource;
class Camera;
class Collider;
class ComponentTypes;
class Device;
class DeviceClock;
class Font;
class ParticleSystem;
class Physics;
class PointerHandler;
class Random;
class RectTransform;
class Renderer;
class SceneComponent;
class SceneObject;
class Screen;
class Sprite;
class SpriteAtlas;
class SpriteRenderer;
class Task;
class Texture;
class Time;
class Transform;
struct AudioClip;
struct Curve;
struct Gradient;
struct Material;
struct Motion;
struct Playing;
struct PointerEvent;
struct QueryFilter;
// An enum declared ahead has a known size and can be passed and stored, but its values have no
// names yet. The type after the colon must match the one in the definition.
enum class Axis : int;
enum class MixBlend : int;
enum class PointerButton;
enum class SystemLanguage : int;
enum class TaskStatus;
template <class T> struct Asset;
}

// Each line but the last needs its backslash, and a `//` comment inside would swallow the rest of
// the list.
#define USE_ENGINE                                                                                         \
    using runtime::ComponentTypes, runtime::RectTransform, runtime::Ref, runtime::SceneComponent,          \
        runtime::SceneObject, runtime::Transform;                                                          \
    using runtime::Color, runtime::Curve, runtime::Gradient, runtime::Matrix, runtime::Random,             \
        runtime::Rect, runtime::Vec2, runtime::Vec3;                                                       \
    using runtime::DeviceClock, runtime::Routine, runtime::RoutineHandle, runtime::Time, runtime::Wait;    \
    using runtime::Asset, runtime::AssetReference, runtime::Assets;                                        \
    using runtime::Camera, runtime::Font, runtime::Material, runtime::ParticleSystem, runtime::Renderer,   \
        runtime::Screen, runtime::Sprite, runtime::SpriteAtlas, runtime::SpriteRenderer, runtime::Texture; \
    using runtime::Collider, runtime::LayerMask, runtime::Physics, runtime::QueryFilter;                   \
    using runtime::Axis, runtime::PointerButton, runtime::PointerEvent, runtime::PointerHandler;           \
    using runtime::Actor, runtime::MixBlend, runtime::Motion, runtime::Playing;                            \
    using runtime::Task, runtime::TaskStatus;                                                              \
    using runtime::AudioClip, runtime::AudioSource, runtime::Device, runtime::SystemLanguage;

namespace ZephEngine {
USE_ENGINE
}
namespace ZephEngineBridge {
USE_ENGINE
}
namespace ZephGameEngine {
USE_ENGINE
}
namespace Tavik {
USE_ENGINE
}
#undef USE_ENGINE
