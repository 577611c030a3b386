#pragma once
// The base of everything that a scene object can do, and what the runtime knows of each class of components.
//
// The life of a component. Numbers are used where code and tests keep a rule.
//
// L1  onCreated comes once, when the object is first active in the scene, also for a disabled component,
//     inside the call that made it active: instantiate, add, setActive or setParent. All fields of a copy
//     stand before that.
// L2  A tree gets every onCreated first (parents before children, components in order), then every
//     onActivated. Where one of them switches the object off, the others get theirs at the next activation.
//     One that throws in its onCreated is logged and left disabled.
// L3  onStarted comes once, before the first onFrame, and before the object is drawn for the first time.
// L4  A start may switch off its own object; the others of that object start when it is next active.
// L5  onActivated and onDeactivated follow "active in the scene and enabled".
// L6  A phase of the frame calls the components that were started, active and enabled when it began and
//     still are at their turn, and of these only the classes that override its hook: an idle component
//     costs nothing.
// L7  destroy deactivates first, while all references answer; then the tree is gone for everybody and its
//     listeners have ended. onDestroyed and the freeing follow at the frame's end, only where onCreated ran;
//     there, references into the same tree are empty.
// L8  Each hook call has a guard of its own: what it throws is logged with the object's path, and the next
//     one runs.
// L9  Within a phase the order is FRAME_ROW, where a class has one, then creation; always the same from run
//     to run. In the battle's rows, which live on pools, the latest activation counts in place of creation.
#include <cstdint>
#include <vector>

#include "basics/fields.h"
#include "basics/registration.h"
#include "runtime/ref.h"

namespace runtime {

class SceneObject;
class Transform;
class RectTransform;
struct ClassInfo;

enum Phase { PHYSICS_STEP, FRAME, LATE_FRAME, PHASES };

// Who comes first within a phase. Each band has room for a hundred rows, which the folder that owns it names
// in an enumeration of its own. A class takes its row by:  static constexpr auto FRAME_ROW =
// BattleRow::Monsters;
enum FrameBand {
    BAND_SCHEDULERS = -200,
    BAND_BATTLE = -100,
    BAND_OTHERS = 0,    // every class without a row
    BAND_CANVAS = 100,  // what shows the results of the frame on the screens
    BAND_EFFECTS = 200  // after everything that moves objects
};

class SceneComponent : public Object {
public:
    // A hook that a class overrides must be public there too; the compiler says so.
    virtual void onCreated() {}
    virtual void onActivated() {}
    virtual void onStarted() {}
    virtual void onPhysicsStep() {}
    virtual void onFrame() {}
    virtual void onLateFrame() {}
    virtual void onDeactivated() {}
    virtual void onDestroyed() {}
    virtual void onAppQuit() {}

    void fields(FieldList& f) { f("enabled", _enabled); }

    // These answer as long as the memory lasts: until the end of the frame in which the component was
    // destroyed.
    SceneObject& object() const { return *_object; }
    Transform& transform() const;
    RectTransform& rectTransform() const;  // throws where the object has a plain transform
    const ClassInfo& classInfo() const { return *_class; }

    bool enabled() const { return _enabled; }
    void setEnabled(bool value);
    bool isActive() const { return _notified; }  // enabled, and its object active in the scene

    // Handles that end when the component is destroyed, before anything else can reach it.
    RegistrationGroup listening;

private:
    friend class Scene;
    friend class SceneObject;
    friend class PhaseList;
    friend class Routines;
    SceneObject* _object = nullptr;
    const ClassInfo* _class = nullptr;
    std::uint64_t _order = 0;  // FRAME_ROW, then creation
    std::int32_t _place[PHASES] = {-1, -1, -1};
    bool _enabled = true;
    bool _created = false, _started = false;
    bool _notified = false;  // what the last onActivated or onDeactivated said
    bool _waitsForStart = false, _hasRoutines = false;
};

// Which hooks a class overrides; the others are never called.
enum Hook : std::uint16_t {
    HOOK_CREATED = 1,
    HOOK_ACTIVATED = 2,
    HOOK_STARTED = 4,
    HOOK_DEACTIVATED = 8,
    HOOK_DESTROYED = 16,
    HOOK_QUIT = 32,
    HOOK_PHYSICS_STEP = 64,
    HOOK_FRAME = 128,
    HOOK_LATE_FRAME = 256,
};

// A stretch of plain bytes, or one field that needs more than that.
struct CopyStep {
    std::uint32_t offset, size;
    const Type* type;
};

struct ClassInfo {
    std::string_view name;
    std::uint16_t hooks = 0;
    std::int32_t row = 0;
    std::ptrdiff_t start = 0;  // from the SceneComponent in an object of the class to its first byte
    SceneComponent* (*make)() = nullptr;
    const Type* type = nullptr;
    std::vector<CopyStep> copySteps;

    // How to get from a component to one of its bases or interfaces; asked once per class.
    // Each type that is asked for gets a number; `casts` holds at that place how many bytes away it begins.
    static inline std::size_t castTargets = 0;
    static constexpr std::ptrdiff_t NO_CAST = PTRDIFF_MIN, UNTRIED = PTRDIFF_MAX;
    mutable std::vector<std::ptrdiff_t> casts;

    void* begin(SceneComponent* c) const { return reinterpret_cast<char*>(c) + start; }
    const void* begin(const SceneComponent* c) const { return reinterpret_cast<const char*>(c) + start; }
};
std::vector<CopyStep> copyStepsOf(const Type& record);

// `&T::onFrame` has the type of the class that declares it: SceneComponent's own means "not overridden".
template <class C> constexpr bool overridden(void (C::*)()) { return !std::is_same_v<C, SceneComponent>; }
template <class T> constexpr std::uint16_t hooksOf() {
    return overridden(&T::onCreated) * HOOK_CREATED | overridden(&T::onActivated) * HOOK_ACTIVATED |
           overridden(&T::onStarted) * HOOK_STARTED | overridden(&T::onDeactivated) * HOOK_DEACTIVATED |
           overridden(&T::onDestroyed) * HOOK_DESTROYED | overridden(&T::onAppQuit) * HOOK_QUIT |
           overridden(&T::onPhysicsStep) * HOOK_PHYSICS_STEP | overridden(&T::onFrame) * HOOK_FRAME |
           overridden(&T::onLateFrame) * HOOK_LATE_FRAME;
}
template <class T> constexpr int rowOf() {
    if constexpr (requires { T::FRAME_ROW; })
        return static_cast<int>(T::FRAME_ROW);
    else
        return 0;
}
template <class T> std::ptrdiff_t startOf() {
    auto* whole = reinterpret_cast<T*>(4096);  // any address but 0: the cast must move the pointer
    return reinterpret_cast<char*>(whole) - reinterpret_cast<char*>(static_cast<SceneComponent*>(whole));
}
template <class T> const ClassInfo& classOf() {
    static const ClassInfo info{typeName<T>(),
                                hooksOf<T>(),
                                rowOf<T>(),
                                startOf<T>(),
                                [] { return static_cast<SceneComponent*>(new T); },
                                &typeOf<T>(),
                                copyStepsOf(typeOf<T>()),
                                {}};
    return info;
}

}
