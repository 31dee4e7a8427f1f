/*
 * Puts an avatar with a model, four weapons and a one-entry animation table into the battle scene,
 * then follows the model through time. An animation missing from the table calls back at once. A
 * known one shows its weapon, carries the model forward and home again, and calls back after the
 * time in its entry.
 */
#include <gtest/gtest.h>

#include "BattleStage.h"
#include "engine/Animator.h"
#include "screens/battle/BattleAvatar.h"

namespace sorvane {
namespace {

TEST(BattleAvatar, ActsOutAnAttackAndFliesHome) {
    BattleStage stage;
    BattleSceneUI::Instance->ShowStage(true);
    SceneObject& page = BattleSceneUI::Instance->Panel->Object();
    SceneObject& base = SceneObject::Create("Base", page);
    base.SetWorldPosition({300, 200, 0});
    const auto make = [&]() -> BattleAvatar& {
        SceneObject& object = SceneObject::Create("Avatar", page);
        object.SetWorldPosition(base.WorldPosition());
        BattleAvatar& avatar = object.Add<BattleAvatar>();
        SceneObject& model = SceneObject::Create("Model", object);
        avatar.AvatarAnimator = model.Add<Animator>();
        avatar.AvatarBase = base;
        for (Ref<SceneObject>& weapon : avatar.Weapons) weapon = SceneObject::Create("Weapon", model);
        // Spear1 is the sole entry, which makes Sword1 below the unknown animation. Its callback
        // is due 1.5 s after the start.
        avatar.AvatarAnimDB = std::make_shared<AvatarAnimDB>(AvatarAnimDB{{{.AnimID = AvatarAnimationID::Spear1,
                                                                            .WeaponEquiped = WeaponType::Spear,
                                                                            .AnimTriggerID = AvatarAnimTriggerID::SetC_Throw,
                                                                            .UseTeleport = true,
                                                                            .CallBackTime = 1.5f}}});
        return avatar;
    };
    BattleAvatar& avatar = make();
    page.Add<BattleAvatarModule>(avatar, make());
    SceneObject& model = avatar.AvatarAnimator->Object();
    EXPECT_FALSE(model.Shown());

    int ended = 0;
    avatar.PlayAvatarAnimation(AvatarAnimationID::Sword1, [&] { ++ended; });
    EXPECT_TRUE(model.Shown());
    EXPECT_EQ(ended, 1) << "an unknown animation is over at once";

    avatar.PlayAvatarAnimation(AvatarAnimationID::Spear1, [&] { ++ended; });
    for (int i = 0; i < 4; ++i) EXPECT_EQ(avatar.Weapons[i]->Shown(), i == 2) << i;
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return model.WorldPosition().z > 4; }, 1.1f)) << "it jumps forward";
    stage.driver.Wait(0.3f);
    // At most about 1.1 + 0.3 = 1.4 s have gone by, so the model is already home while the
    // callback at 1.5 s is still to come. The next wait carries the time past it.
    EXPECT_EQ(model.WorldPosition(), base.WorldPosition());
    EXPECT_EQ(ended, 1);
    stage.driver.Wait(0.3f);
    EXPECT_EQ(ended, 2);
}

}  // namespace
}  // namespace sorvane
