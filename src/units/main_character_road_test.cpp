/*
 * Checks that the player's unit ends up in the right place and state when something breaks into
 * what it is doing: throws, stuns, teleports, revival and lost links. The tests drive it through
 * its own methods or through server messages in a PracticeWorld, let time pass with Advance, and
 * then look at place, state or screen text. How long they advance decides what is still pending,
 * so the times belong to the cases.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "config/codes.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"

using namespace ProtoNetWorkMessage;

// What befalls the hero while something else is under way.
namespace {
constexpr int32_t kFrozen = 220501;

struct HeroRoad : testing::Test {
    PracticeWorld world;
    AutoRealize& hero = AutoRealize::instance();

    // Fetched anew on each call, since the unit may have been replaced.
    static MainCharacterController& Self() { return *MainCharacter::instance()->m_control; }
    static Vector3 Place() { return Self().Object().Position(); }
};
}  // namespace

TEST_F(HeroRoad, ABlowThatStunsOrWoundsHimThrowsHimAllTheSame) {
    hero.BeginFindWay({0, Place() + Vector3{0, 0, 9}});
    world.Advance(0.5f);
    MainCharacterBuffs::instance().Add(kFrozen, 1, 1);
    // First the throw alone, then with a hit straight after it. The target lies 2 behind him,
    // against his walk, so a refused throw would miss the limit of 0.3 by far.
    for (const bool isHit : {false, true}) {
        const Vector3 target = Place() + Vector3{0, 0, -2};
        Self().OnPushMove(0, target, 0);
        if (isHit) Self().OnHit(0);
        world.Advance(0.6f);
        EXPECT_LT(Distance(Place(), target), 0.3f) << isHit;
    }
}

TEST_F(HeroRoad, WhoIsCarriedOffIsThrownNoMore) {
    constexpr int32_t kQuake = 900801;
    const Vector3 there = Place() + Vector3{0, 0, 8};
    Self().OnPushMove(0, Place() + Vector3{2, 0, 0}, kQuake);
    Self().Teleport(there);
    // Longer than the 0.3 seconds for which a throw may wait. If it still came, he would end 2 to
    // the side of his start, about 8.2 away from there.
    world.Advance(1);
    EXPECT_LT(Distance(Place(), there), 0.3f);
}

TEST_F(HeroRoad, WhoIsStunnedOnHisWayStandsStill) {
    hero.BeginFindWay({0, Place() + Vector3{0, 0, 20}});
    world.Advance(0.5f);
    MainCharacterBuffs::instance().Add(kFrozen, 3, 3);
    // A short while to come to rest before the place is noted.
    world.Advance(0.2f);
    const Vector3 place = Place();
    world.Advance(2.5f);
    EXPECT_LT(Distance(Place(), place), 0.1f);
    MainCharacterBuffs::instance().Remove(kFrozen);
    world.Advance(1);
    // The route was only held up: it is not asked for again, yet he walks on.
    EXPECT_GT(Distance(Place(), place), 2);
}

TEST_F(HeroRoad, WhoLivesAgainDoesNotFallOnceMore) {
    constexpr int32_t kDead = 5;
    FighterOf(*world.link.role).hp = 0;
    gs2c_skill_effect outcome;
    outcome.set_casterid(4711);
    outcome.set_skillid(900101);
    outcome.set_time(PracticeServer::Now());
    skill_effect& suffered = *outcome.add_effectlist();
    suffered.set_targetid(world.link.role->id);
    suffered.add_effects()->set_effect_type(kDead);
    world.link.Send(outcome);
    world.Advance(1.5f);
    ASSERT_TRUE(MainCharacter::IsDead());
    EXPECT_TRUE(MainCharacter::RequestRecoverLife(RecoverType::NormalGold));
    // No time has passed since the first request, so it is still unanswered.
    EXPECT_FALSE(MainCharacter::RequestRecoverLife(RecoverType::ComebackHome));  // he has paid not to go there
    world.Advance(1);
    // m_dead is already false by now, so OnAnimationDead has to return without queuing the dead
    // state.
    Self().OnAnimationDead(0);  // only now the blow is seen
    world.Advance(0.1f);
    EXPECT_FALSE(MainCharacter::IsDead() || Self().Machine().Is(CharacterStateType::DEAD_STATE));
}

TEST_F(HeroRoad, TheScreenShowsTheLifeThatHeHas) {
    const auto shown = [&] { return world.Text("HeadInfo/HpLabel"); };
    const auto tell = [&](Property_Type property, int32_t value) {
        gs2c_player_single_property message;
        message.set_type(static_cast<int32_t>(property));
        message.set_value(value);
        world.link.Send(message);
    };
    tell(Property_Type::HpMax, 2000);  // he has taken his armour off
    tell(Property_Type::Hp, 2000);
    world.Advance(0.1f);
    EXPECT_EQ(shown(), "2000/2000");

    // The whole record has to replace both numbers; 50/2000 would mean that the old maximum had
    // stayed.
    gs2c_player_property picture;
    picture.set_player_id(world.link.role->id);
    picture.set_level(80);
    picture.set_career(1);
    picture.set_hp(50);
    picture.set_hp_total(70);
    world.link.Send(picture);
    world.Advance(0.1f);
    EXPECT_EQ(shown(), "50/70");
}

TEST_F(HeroRoad, ALostLinkKeepsNobodyFromTheTalkToWhichHeWalks) {
    constexpr int32_t kSmith = 100102;
    const Ref<NPCBase> smith = NpcManager::instance().Find(kSmith);
    smith->OnClick();
    ASSERT_TRUE(hero.AutoMoveState());
    world.LoseLink();
    // Waits at most 30 seconds and stops as soon as a window opens.
    for (int32_t i = 0; i < 30 && !UIManager::instance().HasWindow(); ++i) world.Advance(1);
    EXPECT_TRUE(UIManager::instance().HasWindow());
    world.LoseLink();
    world.Advance(1);
    EXPECT_TRUE(NpcManager::instance().CurrentNpc);
    // The old reference is empty because the smith was made anew, while CurrentNpc has to hold a
    // live one.
    EXPECT_FALSE(smith);
}
