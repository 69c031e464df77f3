/*
 * Feeds server messages to a test client and checks what the player gets to see of a fight. Most
 * tests send a blow's outcome with Strike, then either let it land through SkillUseCheckManager or
 * let time pass, and read the figures over the victim's head with Numbers. The last one asks
 * FocusManager which monsters are worth aiming at.
 */
#include <gtest/gtest.h>

#include "combat/focus_manager.h"
#include "combat/skill_use_check.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "platform/widgets/label.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "ui/float_text.h"
#include "ui/ui_root.h"
#include "units/character_manager.h"
#include "units/head_binders.h"
#include "units/head_plates.h"
#include "units/main_character.h"
#include "units/monster_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kHit = 2, kDead = 5;
constexpr int32_t kBoar = 2102, kGeneral = 2106, kKing = 2107;
constexpr int64_t kCaster = 70, kVictim = 71, kOther = 72;

struct FightTest : testing::Test {
    FightTest() {
        UIRootInstrance::instance()->Object().Add<RunningTimers>();
        LocallySaveFile::instance().GetAcc("somebody");
    }
    // Puts a monster on the x axis, with 90 of 100 hp; the message wants whole numbers, so an x of
    // 2 is sent as 200000. Time moves on by 0.3 seconds before the unit is looked up.
    MonsterBase* Add(int64_t id, int32_t row, float x) {
        constexpr int32_t kScale = 100'000;
        gs2c_look_info_monster look;
        look.set_id(id);
        look.set_monster_data_id(row);
        look.set_hp(90);
        look.set_hpmax(100);
        look.set_x(ToInt(x * kScale));
        look.set_y(0);
        client.Receive(look);
        client.Advance(0.3f);
        return MonsterManager::instance().Find(id);
    }
    // The server's word on a blow; the caster's figure has not struck yet.
    void Strike(int64_t time, int64_t victim, int32_t damage, bool kills = false) {
        gs2c_skill_effect message;
        message.set_casterid(kCaster);
        message.set_time(time);
        message.set_skillid(0);
        skill_effect& target = *message.add_effectlist();
        target.set_targetid(victim);
        // The hit is sent every time, the death after it only for a blow that kills.
        for (const auto& [type, data] : {std::pair(kHit, damage), std::pair(kDead, 0)}) {
            if (type == kDead && !kills) continue;
            role_effect_info& effect = *target.add_effects();
            effect.set_effect_type(type);
            effect.set_data(data);
        }
        client.Receive(message);
    }
    // Each label's text is followed by a space, so one blow of 30 reads "-30 " and an unhurt unit
    // gives an empty string.
    static std::string Numbers(const MonsterBase& unit) {
        std::string all;
        const auto* plate = dynamic_cast<AttackableObjHead*>(Need(unit.m_bind.Get()).Head());
        for (const Label* label : Need(plate).m_Behit->Object().AllBelow<Label>(false)) all += label->Text() + " ";
        return all;
    }

    TestClient client;
};
}  // namespace

TEST_F(FightTest, WhatABlowDoesIsSeenWhenItLandsAndEachBlowForItself) {
    Add(kCaster, kBoar, 0);
    const MonsterBase* victim = Add(kVictim, kBoar, 2);
    const MonsterBase* other = Add(kOther, kBoar, 3);
    SkillUseCheckManager& blows = SkillUseCheckManager::instance();
    Strike(1, kVictim, 30, true);
    Strike(2, kOther, 40);
    EXPECT_TRUE(victim->m_bDead);  // acts no more
    EXPECT_EQ(Numbers(*victim), "");
    // The later blow lands first: caster and time together pick the one to show, and the blow of
    // time 1 must go on waiting.
    blows.Show(kCaster, 2);
    EXPECT_EQ(Numbers(*other), "-40 ");
    EXPECT_EQ(Numbers(*victim), "");
    blows.Show(kCaster, 1);
    EXPECT_EQ(Numbers(*victim), "-30 ");
    blows.Show(kCaster, 1);
    EXPECT_EQ(Numbers(*victim), "-30 ");  // once
}

// No cast was received and Show is never called, so the figure may wait only a moment: it is
// absent at first and there 0.3 seconds later.
TEST_F(FightTest, ABlowThatNobodyIsSeenToStrikeShowsAtOnce) {
    Add(kCaster, kBoar, 0);
    const MonsterBase* victim = Add(kVictim, kBoar, 2);
    Strike(1, kVictim, 30);
    EXPECT_EQ(Numbers(*victim), "");
    client.Advance(0.3f);
    EXPECT_EQ(Numbers(*victim), "-30 ");
}

TEST_F(FightTest, OfTwoBlowsAtOnceNoneIsShownLate) {
    const MonsterBase* caster = Add(kCaster, kBoar, 0);
    const MonsterBase* victim = Add(kVictim, kBoar, 2);
    for (const int64_t time : {1, 2}) {
        gs2c_use_skill cast;
        cast.set_casterid(kCaster);
        cast.set_skillid(900101);
        cast.set_time(time);
        client.Receive(cast);
        // The damage equals the time, so the figure tells which blow it belongs to: "-2 " is the
        // second. No time passes between the two casts.
        Strike(time, kVictim, static_cast<int32_t>(time));
    }
    EXPECT_EQ(Numbers(*victim), "-2 ");
    client.Advance(0.1f);

    // Nor does a step that it makes meanwhile break it off.
    gs2c_monster_move_info move;
    move.set_id(kCaster);
    client.Receive(move);
    gs2c_monster_stop_move stop;
    stop.set_id(kCaster);
    client.Receive(stop);
    client.Advance(0.1f);
    EXPECT_TRUE(caster->Machine().Is(CharacterStateType::SKILL_STATE));
}

// The new victim has the same id as the one cleared away, so a blow left over would find it. The 3
// seconds are far more than the 0.3 after which a waiting blow shows by itself.
TEST_F(FightTest, ABlowThatIsStillToBeSeenEndsWithTheMap) {
    Add(kCaster, kBoar, 0);
    Add(kVictim, kBoar, 2);
    Strike(1, kVictim, 30);
    CharacterManager::instance().ClearX();
    const MonsterBase* victim = Add(kVictim, kBoar, 2);
    client.Advance(3);
    EXPECT_EQ(Numbers(*victim), "");
}

TEST_F(FightTest, LeadersAreWorthTurningToBeforeNearerOnes) {
    auto* self = GameUnitCreater::CreateGameUnit<MainCharacterController>();
    self->Object().Add<MainCharacter>();
    Add(1, kBoar, 1);
    const MonsterBase* king = Add(2, kKing, 2);
    const MonsterBase* general = Add(3, kGeneral, 9);
    Add(4, kGeneral, 14);  // too far
    const auto& list = FocusManager::instance().GetFocusList();
    // The boar is nearest, at 1, and yet not in the list; the king at 2 and the general at 9 are.
    // The size is asserted because the lines below index into it.
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].Get(), king);
    EXPECT_EQ(list[1].Get(), general);
    EXPECT_EQ(FocusManager::FindMonsterID(kKing), 2);
}
