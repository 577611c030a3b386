// What is seen of a hit: particles, numbers, and values of single renderers.
#include "../presentation/emptyfield.h"
#include "battle/effects/damagepopupsystem.h"
#include "battle/effects/materialpropertyoverride.h"
#include "battle/effects/vfxmanager.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/spriterenderer.h"
#include "ui/text/languagesettings.h"

using namespace Tavik;

namespace {

struct VisualEffects : EmptyField {
    VFXTemplate hit{.vfxType = VFXType::ParticleSystem,
                    .assetTemplate = Assets::get<SceneObject>("VisualEffect/Skills/Strike")};
    // Finds the object under which the copies of the template hang. at() throws if no request has
    // been taken up yet, so a frame has to pass after emit.
    SceneObject& copies() { return VFXmanager::instance().pfxMap.at(hit.assetTemplate.get())->object(); }
};

struct DamageNumbers : EmptyField {
    // Numbers are only shown between initialize and clear, so each test begins with a filled pool.
    DamageNumbers() { DamagePopUpEvent::instance().initialize(); }
    static void hit(float damage, float multiplier = 1) {
        DamagePopUpEvent::emitDamagePopUp(damage, {2, 3}, multiplier);
    }
    static std::vector<Ref<NumberText>> shown() {
        auto numbers = all<NumberText>();
        // The pool keeps its unused numbers in the scene as disabled ones, and those don't count
        // as shown.
        std::erase_if(numbers, [](auto& number) { return !number->enabled(); });
        return numbers;
    }
};

using MaterialOverrides = EmptyField;

}

TEST_F(VisualEffects, OneCopyServesAllRequestsWithAParticleEach) {
    for (float x : {1.0f, 2.0f, 3.0f})
        VFXmanager::emit({.emitPos = {x, 0}, .size = {5, 5, 5}, .template_ = hit});
    frames(2);
    ASSERT_EQ(copies().childCount(), 1);
    // The single copy is moved from request to request and stays at the last one, while each
    // particle has been sent out at its own. The size of 5 must not scale the copy, as that would
    // reach all its particles.
    EXPECT_EQ(copies().child(0).transform().at(), Vec2(3, 0));
    EXPECT_EQ(copies().child(0).transform().localScale(), Vec3(1, 1, 1));
    EXPECT_EQ(copies().child(0).get<ParticleSystem>()->particleCount(), 3);
}

TEST_F(VisualEffects, TurnedOnesGetCopiesThatServeAgainInTheNextFrame) {
    // An angle belongs to the whole copy and not to a particle, so requests that turn can't share
    // one.
    hit.angleInheritParent = true;
    for (float angle : {-90.0f, 450.0f, 10.0f}) VFXmanager::emit({.angle = angle, .template_ = hit});
    frames();
    ASSERT_EQ(copies().childCount(), 3);
    // Angles are brought into one turn: -90 becomes 270 and 450 becomes 90.
    EXPECT_FLOAT_EQ(copies().child(0).transform().angle(), 270);
    EXPECT_FLOAT_EQ(copies().child(1).transform().angle(), 90);
    // These two find copies from the frame before, so their number stays at 3.
    for (int i = 0; i < 2; ++i) VFXmanager::emit({.template_ = hit});
    frames();
    EXPECT_EQ(copies().childCount(), 3);
}

TEST_F(VisualEffects, OnlyParticleTemplatesShowSomething) {
    VFXmanager::emit({});
    VFXmanager::lazyEmit("Missing", {});
    hit.vfxType = VFXType::ObjectTemplate;
    VFXmanager::emit({.template_ = hit});
    hit.vfxType = VFXType(7);
    // An unknown type is not passed over like the requests before, but throws at once.
    EXPECT_THROW(VFXmanager::emit({.template_ = hit}), ArgumentOutOfRangeException);
    frames();
    EXPECT_TRUE(all<ParticleSystem>().empty());
    EXPECT_EQ(VFXmanager::instance().templateFXmap.size(), 1u);
    log.clear();

    VFXmanager::lazyEmit("PF_PS_BossEffect", {1, 2});
    frames();
    EXPECT_EQ(all<ParticleSystem>().at(0)->particleCount(), 1);
}

TEST_F(DamageNumbers, TellTheWholeDamageAndCriticalOnesStandOut) {
    hit(999.6f);
    auto plain = shown().at(0);
    hit(12345.9f, 1.5f);
    // The order in which the scene lists the numbers is not fixed, so the critical one is the one
    // that isn't plain.
    auto critical = shown().at(0) == plain ? shown().at(1) : shown().at(0);
    // The fraction is cut off and not rounded, or 999.6 would show as 1000. From thousands on two
    // decimals are kept: 12345 gives 12.35K.
    EXPECT_EQ(plain->text(), "999");
    EXPECT_EQ(critical->text(), "12.35K");
    EXPECT_EQ(plain->color, Color());
    EXPECT_LT(critical->color.b, 0.5f);
    EXPECT_GT(critical->bounds().height, plain->bounds().height);
    EXPECT_GE(plain->transform().at().y, 3);
    // Numbers are scattered a little so that they don't cover each other, but never below the
    // place of the hit.
    EXPECT_LE(distance(plain->transform().at(), {2, 3}), 0.55f);
}

TEST_F(DamageNumbers, HaveASignForEachLanguagesDecimalMark) {
    auto signs = Assets::get<SpriteAtlas>("Battle/Digits");
    // The digits are sprites, so a mark that is missing in the atlas could not be drawn at all.
    for (auto& language : Assets::get<TavikLanguageSettings>("LanguageSettings")->settings)
        EXPECT_TRUE(signs->getSprite(language->numbers.decimal)) << language->key;
}

TEST_F(DamageNumbers, CanBeReadInASmallWindow) {
    auto& camera = runtime::createObject("camera").add<Camera>();
    camera.isMain = true;
    for (float unitsHigh : {20.0f, 60.0f}) {
        // The orthographic size is half the height of the view.
        camera.orthographicSize = unitsHigh / 2;
        hit(5);
        frames();
        // The height in world units times the pixels per unit gives pixels; 14 of them is the
        // least, even when the view is 60 units high.
        EXPECT_GE(shown().at(0)->height() * shown().at(0)->size * camera.pixelsPerUnit(), 14) << unitsHigh;
        // Lets this number run out, so that the first one shown in the next round is the new one.
        pass(0.6f);
    }
}

TEST_F(DamageNumbers, RiseForHalfASecondOfBattle) {
    hit(5);
    auto number = shown().at(0);
    float startHeight = number->transform().at().y;
    DungeonTime::pause(true);
    // A hundred frames would be more than its whole life if the pause didn't hold it.
    frames(100);
    EXPECT_EQ(number->transform().at().y, startHeight);
    DungeonTime::resume();
    pass(0.5f);
    EXPECT_GT(number->transform().at().y, startHeight + 0.2f);
    // After exactly half a second it is still there; the next frame takes it away.
    EXPECT_EQ(shown().size(), 1u);
    frames();
    EXPECT_TRUE(shown().empty());
}

TEST_F(DamageNumbers, AreLimitedAndEndWithTheBattle) {
    for (int i = 0; i < 2600; ++i) hit(1);
    // Hits beyond the limit of 2500 show no number. Once the old ones have run out, there is room
    // again.
    EXPECT_EQ(shown().size(), 2500u);
    pass(0.6f);
    hit(1);
    EXPECT_EQ(shown().size(), 1u);

    DamagePopUpEvent::instance().clear();
    // After clear a hit must be ignored quietly and not bring numbers back into a scene that is
    // ending.
    hit(1);
    EXPECT_TRUE(all<NumberText>().empty());
    DamagePopUpEvent::instance().initialize();
    EXPECT_EQ(all<NumberText>().size(), 50u);
}

TEST_F(MaterialOverrides, FollowTheMaterialsOfEachRenderer) {
    Ptr<Material> a = makePtr<Material>(), b = makePtr<Material>();
    auto& object = runtime::createObject("thing");
    // All slots of the first renderer use the same material, while the second mixes two. This
    // decides whether values go to the whole renderer or to single slots.
    auto &same = object.add<SpriteRenderer>(), &mixed = object.add<SpriteRenderer>();
    same.materials = {a, a};
    mixed.materials = {a, b, a};
    mixed.valuesOf(1).set("_Own", 1.0f);

    auto number = [](const char* name, float value) {
        return MaterialPropertyOverride::ShaderPropertyValue{name, ShaderPropertyType::Float, {}, {}, value};
    };
    auto shared = makePtr<MaterialPropertyOverrideAsset>();
    shared->propertyOverrides = {number("_FillAmount", 0.1f), number("_Length", 4)};
    auto& overrides = object.add<MaterialPropertyOverride>();
    // The entry's own 0.7 wins over the 0.1 of the shared asset, which still supplies the length.
    // The second entry is switched off and must not undo the first.
    overrides.materialOverrides = {{true, a, shared, {number("_FillAmount", 0.7f)}}, {false, a}};
    overrides.Populate();
    overrides.Apply();
    EXPECT_EQ(same.values.number(runtime::FILL_AMOUNT), 0.7f);
    EXPECT_EQ(same.values.number(runtime::FILL_LENGTH), 4);
    // Values for the whole renderer would also reach slot 1 with its other material, so they are
    // set for slots 0 and 2 only. The value slot 1 had before stays untouched.
    EXPECT_TRUE(mixed.values.empty());
    EXPECT_EQ(mixed.valuesOf(2).number(runtime::FILL_AMOUNT), 0.7f);
    EXPECT_FALSE(mixed.valuesOf(1).empty());

    overrides.setEnabled(false);
    // Switching off clears all values of the renderers, including the one that slot 1 had from
    // elsewhere.
    EXPECT_TRUE(same.values.empty() && mixed.valuesOf(1).empty());

    // With the two from above this makes 101 renderers, which is over the limit. None are taken
    // then, rather than only some.
    for (int i = 0; i < 99; ++i) object.add<SpriteRenderer>();
    overrides.Populate();
    EXPECT_TRUE(overrides.m_Renderers.empty());
    EXPECT_TRUE(log.has("Too many renderers."));
    log.clear();
}
