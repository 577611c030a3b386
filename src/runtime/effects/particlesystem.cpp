/*
 * Bears particles, moves them and paints them. begin starts the clock of a round; each onFrame
 * ages and moves the particles there are, drops those past their life and only then lets emitFor
 * bear new ones, which are already aged by their part of the frame. The object's matrix is applied
 * at birth, so later movements of the object leave its particles alone. play and stop also reach
 * the systems below, and the listeners are told once all of these are at rest.
 */
#include "runtime/effects/particlesystem.h"

#include <algorithm>

#include "runtime/draw/art/steps.h"
#include "runtime/effects/canvasparticles.h"
#include "runtime/random.h"
#include "runtime/time/time.h"
#include "runtime/transform.h"

namespace runtime {

float Around::pick() const { return reach == 0 ? value : Random::range(value - reach, value + reach); }

void ParticleSystem::fields(FieldList& f) {
    Renderer::fields(f);
    f("playsOnActivation", playsOnActivation)("loops", loops)("usesUnscaledTime", usesUnscaledTime);
    f("simulationSpeed", simulationSpeed)("duration", duration)("emissionRate", emissionRate)("bursts",
                                                                                              bursts);
    f("shape", shape)("radius", radius)("direction", direction)("spread", spread)("box", box);
    f("sprites", sprites)("life", life)("speed", speed)("size", size)("angle", angle)("spin", spin);
    f("startColor", startColor)("companions", companions)("sizeOverLife", sizeOverLife)("colorOverLife",
                                                                                        colorOverLife);
    f("gravity", gravity)("drag", drag)("blend", blend);
}

// ---- playing

template <class Action> void ParticleSystem::forAllBelow(Action action) {
    object().visit([&](const SceneObject& o) { o.forEach<ParticleSystem>(action); }, true);
}

void ParticleSystem::play() {
    forAllBelow([](ParticleSystem& system) {
        // An inactive system can't begin yet; it remembers the wish until onActivated. One that is
        // already emitting goes on undisturbed.
        system._waitsToPlay = !system.isActive();
        if (!system._isEmitting && system.isActive()) system.begin();
    });
}

void ParticleSystem::begin() {
    _isEmitting = _owesNotice = true;
    _time = _due = 0;
    _lastPlace.reset();  // whoever starts it may put it in its place afterwards
}

void ParticleSystem::stop(bool clears) {
    forAllBelow([&](ParticleSystem& system) {
        system._isEmitting = system._waitsToPlay = false;
        // Without clearing, the particles live out their lives; the notice is still owed and comes
        // from a later onFrame.
        if (clears) system._particles.clear();
    });
}

void ParticleSystem::emit(int count) {
    if (!isActive()) return;
    // Needs no play: particles emitted by hand owe the listeners a notice as well.
    _owesNotice = true;
    for (int i = 0; i < std::min(count, int(MOST)); ++i) bear(transform().at(), 0);
}

void ParticleSystem::onActivated() {
    // With CanvasParticles beside it, that component paints the system, and the renderer's own
    // activation is left out.
    if (!object().get<CanvasParticles>()) Renderer::onActivated();
    // The exchange stands first so that the wish is cleared even when playsOnActivation is set.
    if (std::exchange(_waitsToPlay, false) || playsOnActivation) begin();
}

void ParticleSystem::onDeactivated() {
    Renderer::onDeactivated();
    // The notice is dropped too, so a deactivated system doesn't report that it stopped.
    _isEmitting = _owesNotice = false;
    _particles.clear();
}

void ParticleSystem::onFrame() {
    constexpr float LONGEST = 10;
    float passed = usesUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    // A long pause counts as 10 seconds at most, and a negative speed as standing still.
    float seconds = std::clamp(passed * simulationSpeed, 0.0f, LONGEST);
    for (auto& p : _particles) {
        p.age += seconds;
        if (p.age < p.life) move(p, seconds);
    }
    std::erase_if(_particles, [](auto& p) { return p.age >= p.life; });
    if (_isEmitting) emitFor(seconds);
    tellIfStopped();
}

void ParticleSystem::tellIfStopped() {
    if (!_owesNotice || !isAtRest()) return;
    bool allRest = true;
    forAllBelow([&](ParticleSystem& system) { allRest &= system.isAtRest(); });
    if (!allRest) return;
    // Cleared before the calls, so that a listener may play the system again and be told again.
    _owesNotice = false;
    object().forEach<ParticleListener>([](ParticleListener& listener) { listener.onParticlesStopped(); });
}

// ---- particles

void ParticleSystem::emitFor(float seconds) {
    Vec2 here = transform().at(), way = here - _lastPlace.value_or(here);
    _lastPlace = here;
    float end = _time + seconds;
    while (_isEmitting) {
        // A duration of 0 would otherwise never let a looping system out of the loop.
        float roundEnd = std::max(duration, 0.001f);
        for (auto& burst : bursts)
            if (burst.time >= _time && burst.time < std::min(end, roundEnd))
                for (int i = 0; i < std::min(burst.count, int(MOST)); ++i) bear(here, end - burst.time);
        // The rate's particles are born all along the way that the object took in this frame.
        float emitted = std::min(end, roundEnd) - _time;
        // The fraction stays in _due for the next frame. At a rate of 100, 0.025 seconds give 2.5:
        // two particles, 0.015 and 0.005 seconds old, and 0.5 left over. In a frame of no length
        // less than 1 is due, so nothing divides by zero below.
        for (_due = std::min(_due + emitted * emissionRate, float(MOST)); _due >= 1; --_due) {
            float ago = (_due - 1) / emissionRate + std::max(end - roundEnd, 0.0f);
            bear(here - way * std::min(ago / seconds, 1.0f), ago);
        }
        // Written with a negation so that a NaN ends the loop too.
        if (!(end >= roundEnd)) break;
        _isEmitting = loops;
        end -= roundEnd;
        _time = 0;
    }
    _time = end;
}

void ParticleSystem::bear(Vec2 at, float age) {
    bearAlone(at, age);
    for (auto& companion : companions) {
        if (!companion.system || !companion.system->isActive()) continue;
        ParticleSystem& system = *companion.system;
        system._owesNotice = true;
        // bearAlone and not bear: the companions of companions stay out, and systems that name
        // each other can't call in a circle.
        for (int i = 0; i < std::min(companion.count, int(MOST)); ++i)
            system.bearAlone(system.transform().at(), age);
    }
}

void ParticleSystem::bearAlone(Vec2 at, float age) {
    if (_particles.size() >= MOST) return;
    const Matrix& matrix = transform().matrix();
    Vec2 place, way = Vec2::fromAngle(direction + Random::range(-spread / 2, spread / 2));
    if (shape == ParticleShape::Box)
        place = Vec2{Random::range(-0.5f, 0.5f), Random::range(-0.5f, 0.5f)} * box;
    if (shape == ParticleShape::Circle || shape == ParticleShape::Ring) {
        way = Vec2::fromAngle(Random::range(0.0f, 360.0f));
        // The root spreads particles evenly over the disc: a quarter of them falls within half the
        // radius, which holds a quarter of the area. Circle and ring fly outwards, whatever
        // direction and spread say.
        place = way * (radius * (shape == ParticleShape::Ring ? 1 : std::sqrt(Random::value())));
    }
    float scale = matrix.direction({0, 1}).length(), turn = matrix.direction({1, 0}).xy().angle();
    Particle p;
    p.at = at + matrix.direction(place).xy();
    p.velocity = matrix.direction(way * speed.pick()).xy();
    p.age = age;
    p.life = life.pick();
    p.size = size.pick() * scale;
    p.angle = angle.pick() + turn;
    p.spin = spin.pick();
    p.color = startColor.evaluate(startColor.size() > 1 ? Random::value() : 0);
    p.sprite = sprites.size() > 1 ? Random::bits() % std::uint32_t(sprites.size()) : 0;
    // Makes up for the part of the frame since its birth.
    if (age > 0) move(p, age);
    // Keeps age below life for each stored particle, so a life of 0 never gets in and paintTinted
    // can divide by it.
    if (p.age < p.life) _particles.push_back(p);
}

void ParticleSystem::move(Particle& p, float seconds) const {
    p.velocity.y -= gravity * seconds;
    // Strong drag stops a particle but doesn't reverse it: 5 for 0.3 seconds would give -0.5 and
    // becomes 0.
    p.velocity *= std::max(1 - drag * seconds, 0.0f);
    p.at += p.velocity * seconds;
    p.angle += p.spin * seconds;
}

// ---- drawing

Rect ParticleSystem::bounds() const {
    if (_particles.empty()) return {};
    float growth = sizeOverLife.empty() ? 1 : 0;
    for (auto& key : sizeOverLife) growth = std::max(growth, key.value);
    Vec2 min{INFINITY, INFINITY}, max = -min;
    for (auto& p : _particles) {
        // Half the diagonal of a square is 0.71 of its side.
        float reach = p.size * growth * 0.75f;  // also of a turned one
        min = {std::min(min.x, p.at.x - reach), std::min(min.y, p.at.y - reach)};
        max = {std::max(max.x, p.at.x + reach), std::max(max.y, p.at.y + reach)};
    }
    return Rect::between(min, max);
}

// A small upright particle is cheapest as a picture of its very size. Then it grows by two pixels at a time
// and moves by whole ones, which nobody sees in one that is soon gone.
static bool mayBeCopied(float pixels, float angle, float life) {
    constexpr float MOST_PIXELS = 80, MOST_SECONDS = 1;
    return angle == 0 && pixels <= MOST_PIXELS && life <= MOST_SECONDS;
}

void ParticleSystem::paintTinted(Painter& painter, const Color& tint) const {
    if (sprites.empty()) return;
    for (auto& p : _particles) {
        // The modulo is needed again, as the list may have become shorter since the birth.
        auto& sprite = sprites[p.sprite % sprites.size()];
        if (!sprite) continue;
        float t = p.age / p.life;
        float height = p.size * (sizeOverLife.empty() ? 1 : sizeOverLife.evaluate(t));
        float pixels = height * painter.pixelsPerUnit();
        Color color = p.color * colorOverLife.evaluate(t) * tint;
        if (!(pixels >= 0.5f) || color.a <= 0) continue;
        float rendered = float(stepAbove(pixels));
        if (mayBeCopied(pixels, p.angle, p.life)) {
            // Rounded up to even pixels, 13.2 to 14, and the height follows, so that the picture
            // is drawn at the very size it was rendered for.
            rendered = 2 * std::ceil(pixels / 2);
            height = rendered / painter.pixelsPerUnit();
        }
        Vec2 up = Vec2::fromAngle(p.angle + 90) * height;
        // `up` turned clockwise by a right angle, then scaled to the sprite's proportions.
        Vec2 right = Vec2{up.y, -up.x} * (sprite->size().x / sprite->size().y);
        Picture picture = sprite->picture(rendered);
        painter.picture(picture, {p.at - (up + right) / 2, right, up}, color, blend);
    }
}

}
