/*
 * Shows a button on maps that can be left and asks before it sends the request. Two events show
 * and hide it, and a touch picks the question by the type of map. Where rare things still lie on
 * the ground, another question takes the place of the usual one. The number of the open question
 * is kept, so that a scene change can take it back.
 */
#include "features/main_screen/leave.h"

#include "combat/auto_realize.h"
#include "config/codes.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/main_screen/main_panel.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/scene_object.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/drop_item.h"

SCRIPT(Leave, (), (ButtonOnClick))
static const MainScreenPart s_part{"Leave", UIAnchorEnum::TopRight};

namespace {
using enum Map_Type;
// What the player is asked; 0 where no button leads out.
int32_t QuestionOf(Map_Type map) {
    // A type that isn't listed gets 0, and a touch then does nothing. A new kind of map needs its
    // line here before the button works there.
    switch (map) {
        case Copy_Map:
        case EX_Copy_Map:
        case Guild_Copy_Map:
        case Dreamland_Map:
        case Tower:
        case FightLand:
        case BossHome:
        case PersonBoss:
        case GuildPurgatory:
        case RuneStone:
        case BloodBoss:
        case Demonstration:
        case Devilcave:
        case FaBaoTrial: return 70311;
        case Feast: return 730018;
        case Fam: return 900247;
        case KungFu: return 730027;
        case NewBastion:
        case SandCityWar: return 901304;
        case ExorciseDemons: return 901403;
        case BraveTrials: return 901404;
        case FamTreasure: return 901405;
        case Transmigration_Map: return 303503003;
        default: return 0;
    }
}

// Only on these types is the ground searched for rare things; elsewhere the usual question comes
// at once.
bool HasSpoils(Map_Type map) {
    constexpr Map_Type kDungeons[] = {Copy_Map,   EX_Copy_Map,    Guild_Copy_Map, FightLand,
                                      PersonBoss, GuildPurgatory, RuneStone,      BloodBoss};
    return std::ranges::find(kDungeons, map) != std::end(kDungeons);
}
}  // namespace

void Leave::Created() {
    Listen(UIEventEnum::OpenActivityMapCloseBtn, this, &Leave::OnOpen);
    Listen(UIEventEnum::CloseActivityMapCloseBtn, this, &Leave::OnClose);
    Listen(SceneEventEnum::SceneChange, this, &Leave::OnSceneChange);
    // Hidden from the start until OpenActivityMapCloseBtn comes, which must reach it in that state
    // too.
    Object().SetActive(false);
}
void Leave::OnOpen() {
    Object().SetActive(true);
    // Raised after the change, so that whoever listens finds the button in its new state.
    Raise(UIEventEnum::TopRightButtons);
}
void Leave::OnClose() {
    Object().SetActive(false);
    Raise(UIEventEnum::TopRightButtons);
}

void Leave::ButtonOnClick() {
    const Map_Type map = SceneHelper::s_currentMapType();
    const int32_t question = QuestionOf(map);
    // CheckMap comes last because it may open a window. If it returns false, its own question is
    // already there and a second one would be too much.
    if (question == 0 || (HasSpoils(map) && !CheckMap())) return;
    UIHelper::Ask(Helpers::Language(question), {this, &Leave::Go});
    // Read right after asking, so that it belongs to this question.
    m_question = UICommonHint::Number();
}

// Here the left answer is the one that leaves.
bool Leave::CheckMap() {
    if (!DropItemManager::instance().IsRareThere()) return true;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, "尚有稀有物品未拾取，是否确定离开", "是",
        [] {
            UICommonHint::Close();
            // This answer sends the request directly and doesn't pass through Go.
            DungeonRequests::Leave();
        },
        "否", &UICommonHint::Close);
    m_question = UICommonHint::Number();
    return false;
}

void Leave::Go() {
    constexpr float kRoams = 15;
    DungeonRequests::Leave();
    const Map_Type map = SceneHelper::s_currentMapType();
    if (map == Feast) Raise(UIEventEnum::FeastQuit);
    // The rest is for the tower alone: the window of success is closed if it is there, and
    // automatic fighting begins again.
    if (map != Tower) return;
    EndlessPurgatoryManager::instance().ComesBack();
    if (IUIPanel* success = UIManager::instance().GetUI("UIPurgatorySuccess")) UIManager::instance().CloseUI(*success);
    AutoRealize::instance().BeginAutoFight(false, kRoams);
}
