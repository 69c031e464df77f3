/*
 * Shows the devil cave in two places: the NPC's panel, where the player enters, and the panel
 * inside, with towers, countdown and progress. The run itself lives in DevilcaveMgr, and the
 * panels read it from there and hand touches back as requests. The NPC's panel must store the
 * NPC's offer in the manager first, since the dungeon id for entering and the title come from it.
 * Inside, ShowInfo redraws everything on DevilCaveRefreshUI, while Frame keeps the countdown going
 * between those events.
 */
#include "features/devil_cave/devilcave_panels.h"

#include "config/boss_tables.h"
#include "config/item_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/devil_cave/devilcave_mgr.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/npc_talk/speaker.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "units/npc_manager.h"

SCRIPT(DevilcaveNpc, (m_speaker, m_uiTitle, m_actTime, m_actLevel, m_rules, m_rewards), (Enter))
SCRIPT(UIDevilcaveNpc, (), ())
SCRIPT(TowerBtn, (m_icon, m_moneySp, m_name, m_money), (OnClickTowerBtn))
SCRIPT(Devilcave,
       (m_title, m_timeDes, m_timeCountDown, m_content, m_reward, m_slider, m_towers, m_towerRow, m_btnStart),
       (StartOnClick))
static const MapGoal s_goal{"UIDevilcave", {Map_Type::Devilcave}};

namespace {
DevilcaveMgr& Cave() { return DevilcaveMgr::instance(); }
// An unknown item gives an empty name, so the texts built with it still come out.
std::string NameOf(int32_t item) {
    const ItemDef* def = ItemDefManager::instance().GetDataByID(item);
    return def ? def->m_name : "";
}
}  // namespace

// ---- The way in

void DevilcaveNpc::Show() {
    constexpr int32_t kFrom = 606803001, kLeft = 606803002;
    UIPanelControl::Show();
    const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
    const NpcDef* def = npc ? npc->m_def : nullptr;
    if (!def) return Close();
    // Has to come before the lookup below, which uses the dungeon id that this call stores.
    Cave().SetDevilNpcInfo(*def);
    const auto dungeon = CopyMapManager::instance().Get(Cave().mCopyMapID);
    // A dungeon without a record counts as having no entries left; the level shown is then 0 and
    // the reward list is empty.
    const int32_t left = dungeon ? dungeon->m_remainCount : 0;
    m_speaker->Show(def);
    m_uiTitle->SetText(Helpers::Language(Cave().mDesLanguage));  // his name stands on the plate
    // The colour code stands before the number and "[-]" ends it: 2 entries left are green, 0 is
    // red, and a count below 0 is shown as a red 0.
    m_actTime->SetText(Format("{0}{1}{2}[-]", Helpers::Language(kLeft),
                              left < 1 ? Helpers::ColorRed : Helpers::ColorGreen, std::max(left, 0)));
    m_actLevel->SetText(Helpers::Language(kFrom, dungeon ? dungeon->m_info->m_enterLevel : 0));
    m_rules->SetText(def->m_talk1 + "\n" + def->m_description);
    Prop::ShowAll(m_rewards, dungeon ? dungeon->m_reward : PropList{});
}

void DevilcaveNpc::Enter() {
    constexpr int32_t kNoEntries = 70355;
    const int32_t dungeon = Cave().mCopyMapID;
    // The level test stops the entry here. The test for remaining entries below only speaks and
    // lets the request go out.
    if (!Helpers::CanTransferToCopyMap(dungeon, Helpers::level(), Helpers::playerData().m_zsLevel, true)) return;
    const auto entries = CopyMapManager::instance().Get(dungeon);
    if (entries && entries->m_remainCount < 1) Helpers::Say(kNoEntries);  // the server decides, and refuses in silence
    DungeonRequests::Enter(dungeon, static_cast<int32_t>(Map_Type::Devilcave));
    Close();
}

// ---- A tower

void TowerBtn::SetInfo(int32_t kind) {
    // The index is kept for the touch, which looks the kind up again in the manager's list.
    m_kind = kind;
    const DevilcaveMgr::TowerInfo& tower = At(Cave().towers, kind);
    const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(tower.monster);
    const ItemDef* item = ItemDefManager::instance().GetDataByID(tower.item);
    const int32_t owned = UIHelper::GetItemNumber(tower.item);
    m_icon->SetSprite(monster ? monster->m_head : "");
    m_name->SetText(monster ? monster->m_name : "");
    // A ticket goes before money: with 3 of them the button shows 1/3, with none it shows the
    // price.
    m_money->SetText(owned > 0 ? Format("[#better]1[-]/{0}", owned) : ToText(tower.price));
    Meaning::Set(Object(), owned > 0);  // after the last ticket it costs money
    // A ticket whose item isn't in the table falls back to the currency's icon.
    m_moneySp->SetSprite(owned > 0 && item ? item->m_bagicon : Helpers::GetIconWithCurrencyType(tower.currency));
}

void TowerBtn::OnClickTowerBtn() {
    const DevilcaveMgr::TowerInfo& tower = At(Cave().towers, m_kind);
    // Whoever owns a ticket skips the money check altogether. Without one, a lack of money ends
    // the touch here, with a hint that depends on the currency; for a currency not named below it
    // ends without a word.
    if (UIHelper::GetItemNumber(tower.item) == 0) {
        using enum Currency_Type;
        if (Helpers::GetNumWithCurrencyType(tower.currency) < tower.price) {
            if (tower.currency == Gold_Type || tower.currency == BindGold_Type) UIHelper::ShowNoCoin();
            if (tower.currency == Shoe_Type) UIHelper::ShowNoGold();
            if (tower.currency == BindShoe_Type) UIHelper::ShowNoBindGold();
            return;
        }
        if (tower.currency == Shoe_Type) Raise(ReportEventEnum::GoldPurchurse, "高级塔防", 1, tower.price);
    }
    // The request names only the monster and not how it is paid for, so the choice between ticket
    // and money above serves the hints and the report alone.
    Cave().RequestDevilcavePutTower(tower.monster);
}

// ---- In the cave

void Devilcave::Created() { Listen(UIEventEnum::DevilCaveRefreshUI, this, &Devilcave::ShowInfo); }

void Devilcave::Open() {
    TargetBase::Open();
    // Clears what the last run left. It also raises DevilCaveRefreshUI, which ShowInfo listens to
    // since Created.
    Cave().ClearTowerPos();
    // The title's id is 0 until an NPC's offer has been stored, and then the map's name stands in
    // for it.
    m_title->SetText(Cave().mDesLanguage != 0 ? Helpers::Language(Cave().mDesLanguage)
                                              : CopyMapManager::instance().m_copyMapName);
}

void Devilcave::ShowInfo() {
    constexpr int32_t kPrepares = 606803003, kFights = 606803004, kTowers = 606803005, kRounds = 606803006,
                      kKilled = 606803007, kPassed = 606803008, kReward = 606803009;
    // The event can also come while the panel is hidden.
    if (!Object().IsActiveSelf()) return;
    const DevilcaveMgr& cave = Cave();
    const bool isRunning = cave.mState == DevilcaveMgr::DevilcaveActState::Start;
    const std::string reward = NameOf(cave.rewardItem);
    m_timeDes->SetText(Helpers::Language(isRunning ? kFights : kPrepares));
    const std::string lines[] = {Helpers::Language(kTowers, cave.mPutTowerCount, cave.mTotalCount),
                                 Helpers::Language(kRounds, cave.mMonsterRound, cave.mMonsterTotalRound),
                                 Helpers::Language(kKilled, reward, cave.mKillMonster),
                                 Helpers::Language(kPassed, reward, cave.mPassMonster)};
    m_content->SetText(Join(lines, "\n"));
    // 30 kills of 120 give 0.25. The lower bound of 1 keeps the division defined when the tables
    // hold no monsters.
    m_slider->SetValue(static_cast<float>(cave.mKillMonster) /
                       static_cast<float>(std::max(cave.mTotalMonsterCount, 1)));
    m_reward->SetText(Helpers::Language(kReward, reward, cave.mKillMonster, cave.mTotalMonsterCount));
    m_btnStart->SetActive(!isRunning);
    m_towerRow->SetActive(!cave.IsFull());
    // Buttons beyond the known kinds are hidden, and SetInfo is called only for an index that the
    // list has.
    for (std::size_t i = 0; i < m_towers.size(); ++i) {
        m_towers[i]->Object().SetActive(i < cave.towers.size());
        if (i < cave.towers.size()) m_towers[i]->SetInfo(static_cast<int32_t>(i));
    }
    // TimeLeft never goes below 0, so -1 differs from every real value and makes Frame write the
    // countdown anew, also when the state has changed and the seconds happen to be equal.
    m_shown = -1;
}

void Devilcave::Frame() {
    // Comes before the countdown, so that the reset of m_shown in ShowInfo takes effect in the
    // same frame.
    if (m_seen.IsOld()) ShowInfo();
    const int32_t left = Cave().TimeLeft();
    // The label is written only when the second has changed: 130 seconds left become 2:10, and the
    // frames until 129 leave it alone.
    if (std::exchange(m_shown, left) != left) m_timeCountDown->SetText(Format("{0}:{1}", left / 60, left % 60));
}

void Devilcave::StartOnClick() {
    // Hidden at once, before any answer. If the start is refused, the refresh that follows shows
    // the button again because the state is still Prepare.
    m_btnStart->SetActive(false);
    DevilcaveMgr::RequestDevilcaveStart();
}
