#pragma once
// Many small sprites that are born, fly and fade: sparks, smoke, coins.
//
//   {"ParticleSystem": {"sprites": ["Effects/Bits[spark]"], "duration": 0.1, "bursts": [[0, 12]],
//                       "life": [0.4, 0.1], "speed": [3, 1], "sizeOverLife": [[0, 1], [1, 0]]}}
//
// Lengths are those of the object's own space, so an object twice as large throws particles twice as large.
// What has been born stays in the world and minds neither moves nor turns of the object.
#include "runtime/curve.h"
#include "runtime/draw/painter.h"
#include "runtime/draw/renderer.h"

namespace runtime {

// A number and how far each particle's own may lie from it, to either side: [3, 0.5].
struct Around {
    static constexpr bool AS_LIST = true;
    float value = 0, reach = 0;
    void fields(FieldList& f) { f("value", value)("reach", reach); }
    float pick() const;
};

struct ParticleBurst {
    static constexpr bool AS_LIST = true;
    float time = 0;
    int count = 0;
    void fields(FieldList& f) { f("time", time)("count", count); }
};

class ParticleSystem;
// Another system that emits so many particles with each one of this: sparks around a flash.
struct ParticleCompanion {
    static constexpr bool AS_LIST = true;
    Ref<ParticleSystem> system;
    int count = 1;
    void fields(FieldList& f) { f("system", system)("count", count); }
};

NAMED_ENUM(ParticleShape, int,
           Point,   // all start at the object and fly in `direction`, give or take half of `spread`
           Box,     // the same, from anywhere in a box of `box`
           Circle,  // outwards from anywhere in a circle of `radius`
           Ring,    // outwards from its edge
);

// Components on the same object hear when the system has come to rest.
class ParticleListener {
public:
    virtual ~ParticleListener() = default;
    // Nothing is emitted any more, and the last particle is gone, here and in the systems below.
    virtual void onParticlesStopped() = 0;
};

class ParticleSystem : public Renderer {
public:
    static constexpr auto FRAME_ROW = BAND_EFFECTS;
    static constexpr std::size_t MOST = 2000;  // particles of one system; more are not born

    // When it emits.
    bool playsOnActivation = true, loops = false;
    bool usesUnscaledTime = false;  // goes on while the game stands still
    float simulationSpeed = 1;
    float duration = 1;      // seconds of a round
    float emissionRate = 0;  // particles a second
    std::vector<ParticleBurst> bursts;

    // Where, and how each one starts.
    ParticleShape shape = ParticleShape::Point;
    float radius = 0.5f, direction = 90, spread = 360;  // degrees
    Vec2 box{1, 1};
    std::vector<Asset<Sprite>> sprites;                          // each particle shows one of them
    Around life{1, 0}, speed{1, 0}, size{0.3f, 0}, angle, spin;  // seconds, units, degrees (a second)
    Gradient startColor;                        // each particle takes a colour from somewhere in it
    std::vector<ParticleCompanion> companions;  // theirs are not asked

    // What becomes of it. Time runs from 0 to 1; without keys nothing changes.
    Curve sizeOverLife;
    Gradient colorOverLife;
    float gravity = 0, drag = 0;  // units a second, each second; the part of its speed lost a second
    Blend blend = Blend::Normal;

    void fields(FieldList& f);

    // Both reach the systems below, too. One that plays already goes on; one that has ended starts again.
    // One that is not active begins when it is, unless it is stopped before.
    void play();
    void stop(bool clears = false);  // the living ones end their lives, unless they are cleared away
    // Adds particles at the present place, at once; the living ones are not disturbed.
    void emit(int count);

    bool isEmitting() const { return _isEmitting; }
    int particleCount() const { return int(_particles.size()); }

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;
    Rect bounds() const override;
    void paint(Painter& painter) override { paintTinted(painter, {}); }
    void paintTinted(Painter& painter, const Color& tint) const;

private:
    struct Particle {
        Vec2 at, velocity;
        float age, life, size, angle, spin;
        Color color;
        std::uint32_t sprite;
    };
    template <class Action> void forAllBelow(Action action);
    void begin();
    void emitFor(float seconds);
    void bear(Vec2 at, float age);  // with all companions
    void bearAlone(Vec2 at, float age);
    void move(Particle& p, float seconds) const;
    bool isAtRest() const { return !_isEmitting && _particles.empty(); }
    void tellIfStopped();

    std::vector<Particle> _particles;  // the oldest first
    bool _isEmitting = false;
    bool _waitsToPlay = false;
    bool _owesNotice = false;        // it has emitted since it last came to rest
    float _time = 0;                 // of the present round
    float _due = 0;                  // parts of a particle
    std::optional<Vec2> _lastPlace;  // in the frame before
};

}
