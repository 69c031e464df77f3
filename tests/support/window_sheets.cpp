/*
 * Opens the game's windows in a practice world, takes a picture of each and lays the pictures out
 * in sheets for comparison. SaveWindowSheets leads one Sheets object through two worlds, first for
 * a rich role and then for a new one. Both passes write into folders of their own but share one
 * list of view names. Save reads the pictures back by those names, so it has to come after both
 * passes. OpenWindow opens a window by its name, unless its table holds another way, which first
 * brings about what the window tells of.
 */
#include "support/window_sheets.h"

#include <filesystem>
#include <thread>

#include "combat/fight_practice.h"
#include "combat/fighting_change.h"
#include "features/adverts/ads_panel.h"
#include "features/channel/sdk_manager.h"
#include "features/character/player_requests.h"
#include "features/chat/marquee.h"
#include "features/discount_shop/discount_manager.h"
#include "features/dungeons/copy_data.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/forecast/forecast_data_mgr.h"
#include "features/idle_farming/offline_reward.h"
#include "features/item_card/goods_tips.h"
#include "features/login/notice_data.h"
#include "features/magic_treasures/fabao_panel.h"
#include "features/magic_treasures/fabao_tips.h"
#include "features/mall/quick_buy.h"
#include "features/shop/shop_window.h"
#include "features/treasure_hunt/lottery_manager.h"
#include "features/treasure_hunt/lottery_window.h"
#include "framework/helpers/helpers.h"
#include "game/system_control.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/assets/texture.h"
#include "platform/device/files.h"
#include "platform/draw/picture.h"
#include "platform/widgets/button.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/camera.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "support/web_server.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/npc_services.h"
#include "units/players_practice.h"

namespace {
constexpr const char* kNews = "恭喜 听雨眠 在赤枫岭击败赤角兽王，拾得 焚天刃！";
constexpr int32_t kHero = 7;  // the forecast that leads to the heroes
constexpr int32_t kSmith = 100102, kGatekeeper = 100123, kRobe = 11012410, kPage = 41000010, kBox = 70000031;
// A row takes 540 + 40 = 580 pixels and holds two pictures side by side, so a full sheet of three
// rows is 1920 by 1740.
constexpr int32_t kWidth = 960, kHeight = 540, kHead = 40, kRows = 3;  // of a picture, its caption, and a sheet

PropList Prizes() {
    return {std::make_shared<PropData>(kRobe, 1), std::make_shared<PropData>(kBox, 2),
            std::make_shared<PropData>(kPage, 20)};
}
// Goes through the person's own click handler, so the window opens with what that person has to
// offer.
void Meet(int32_t person) { Need(NpcManager::instance().Find(person).Get())._OnClick(); }

// Has the role killed by a practice player, blow after blow until no life is left. Where no player
// is among the units nothing happens, and no window follows.
void Fall(PracticeWorld& world) {
    constexpr int32_t kBlow = 1'000'000'000;
    std::vector<PracticeUnit>& units = PracticeTravel::Units(world.link);
    const auto killer = std::ranges::find(units, PracticeUnit::Kind::Player, &PracticeUnit::kind);
    if (killer == units.end()) return;
    while (FighterOf(*world.link.role).hp != 0) StrikeRole(world.link, *killer, 0, kBlow, kBlow);
    world.Advance(4);
}

// Enters a dungeon and plays it to its end. The current dungeon is set by hand, because no window
// was used to choose it.
void WinDungeon(PracticeWorld& world) {
    constexpr int32_t kDungeon = 1201;
    CopyMapManager& dungeons = CopyMapManager::instance();
    dungeons.m_curItem = dungeons.Get(kDungeon);
    DungeonRequests::Enter(kDungeon, 1);
    world.Advance(8);
    // The units are asked for after the wait, so that those met on entering are among them.
    for (PracticeUnit& unit : PracticeTravel::Units(world.link)) unit.returns = 1000;
    world.Advance(3);
}

// Pictures from the net take real time.
void ShowAdverts(PracticeWorld& world) {
    // Static, so that the server and its port outlive this call: the second role's pass uses the
    // same one, and a late request still finds it.
    static WebServer web;
    // The three pictures are the game's own loading screens, served under the path of the current
    // channel. One that can't be read is answered with an empty body.
    for (int32_t i = 1; i <= 3; ++i) {
        const std::string picture = Format("{0}/data/textures/Loading{1}.png", Files::ProjectFolder(), i);
        web.Answer(Format("/new/dremmoth/{0}/{1}.png", XSDKManager::instance().channelType(), i),
                   Files::Read(picture).value_or(""));
    }
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::Ads), 1);
    UIAds::Offer(web.Url(""));
    // The world's clock and the real one have to move together here: twenty rounds give one second
    // of game time and at least 0.4 seconds of real time for the downloads.
    for (int32_t i = 0; i < 20; ++i) {
        world.Advance(0.05f);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
}

// Back to the town, on his feet.
void Return(PracticeWorld& world) {
    // Undoes what Fall and WinDungeon leave behind. Life comes first, then the way out of the
    // dungeon, and each gets its time before the windows are closed.
    if (MainCharacter::IsDead()) {
        MainCharacter::RequestRecoverLife(RecoverType::ComebackHome);
        world.Advance(2);
    }
    if (SceneHelper::s_currentMapType() != Map_Type::World_Map) {
        DungeonRequests::Leave();
        world.Advance(8);
    }
    UIManager::instance().CloseAllUI();
    if (const Ref<IUIPanel> question = UIManager::instance().GetUI("UICommonHint"))
        UIManager::instance().CloseUI(*question);  // an invitation would lie over the next window
    // The main window has to be opened again: OpenWindow closes it for the windows that come
    // before the game.
    UIManager::instance().OpenUI("UIMain");
    world.Advance(0.3f);
}

// Collects the views of both passes. A view is a window's name, or that name with the words of a
// tab, and it serves as file name, caption and key in m_views.
class Sheets {
public:
    Sheets(std::string folder, std::string only) : m_folder(std::move(folder)), m_only(std::move(only)) {}

    // Makes a world of its own for the role and goes through the panels whose name begins with
    // m_only; an empty one lets them all through. Side names the folder of the pictures.
    void Look(PracticeWorld::Who who, const std::string& side) {
        PracticeWorld world(who);
        for (const std::string& name : AllPanels()) {
            if (!name.starts_with(m_only)) continue;
            OpenWindow(name, world);
            world.Advance(0.6f);
            // Looked up again by name, since not every way of opening leads to a window: a role
            // that carries no treasure gets no UIFaBaoTips, for example. Such a window is left out
            // for this role.
            const Ref<IUIPanel> panel = UIManager::instance().GetUI(name);
            if (!panel) continue;
            Take(world, name, side);
            for (const Ref<Toggle>& tab : OtherTabs(panel->Object())) {
                if (!tab) continue;
                // Copied before the touch, since the tab's label may change with it.
                const std::string words = tab->m_label->Text();
                TouchTab(*tab);
                world.Advance(0.5f);
                Take(world, name + " " + words, side);
            }
            // Asked once more, because touching a tab may have closed the window.
            if (panel) UIManager::instance().CloseUI(*panel);
            Return(world);
        }
    }

    // Draws the sheets and writes the page. It tells false if no view was taken or if a sheet or
    // the page couldn't be written.
    bool Save() const {
        // The worlds of both passes ended with Look, so drawing the sheets needs a client of its
        // own, kept until the last one is saved.
        const TestClient client;
        std::string page = "<!DOCTYPE html><meta charset=utf-8><body style='margin:0;background:#120B0E'>\n";
        bool isSaved = !m_views.empty();
        // With seven views, first is 0, 3 and 6, which gives sheet_1 to sheet_3.
        for (std::size_t first = 0; first < m_views.size(); first += kRows) {
            const std::string name = Format("sheet_{0}.png", first / kRows + 1);
            // SaveSheet stands before isSaved, so that one failure doesn't keep the later sheets
            // from being drawn.
            isSaved = SaveSheet(first, name) && isSaved;
            page += Format("<img src='{0}' style='width:100%;display:block'>\n", name);
        }
        // The page is written first in this condition, so it is there even when a sheet failed.
        return Files::Write(m_folder + "/index.html", page) && isSaved;
    }

private:
    std::string FileOf(const std::string& view, const std::string& side) const {
        return Format("{0}/{1}/{2}.png", m_folder, side, view);
    }
    void Take(PracticeWorld& world, const std::string& view, const std::string& side) {
        BuildUiDrawList(*UIRootInstrance::instance()->UICamera);  // names give way to what covers them
        world.Advance(0.4f);
        Picture::Save(FileOf(view, side));
        // Both roles mostly show the same views, so each is noted once, in the order of its first
        // picture. What only the new role has comes after all those of the rich one.
        if (std::find(m_views.begin(), m_views.end(), view) == m_views.end()) m_views.push_back(view);
    }

    // Draws up to three views, beginning with the given one, on a screen made as large as the
    // sheet. Of seven views the last sheet holds one row and is 580 high.
    bool SaveSheet(std::size_t first, const std::string& name) const {
        const auto rows = static_cast<int32_t>(std::min<std::size_t>(kRows, m_views.size() - first));
        const int32_t height = rows * (kHeight + kHead);
        Screen::SetSize(2 * kWidth, height);
        SceneObject* sheet = SceneObject::Create("Sheet", UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
        sheet->Add<DrawPanel>();
        for (int32_t row = 0; row < rows; ++row) {
            const std::string& view = m_views[first + static_cast<std::size_t>(row)];
            // The origin is the middle of the screen and y grows upwards. With three rows the
            // height is 1740, so the rows begin at 870, 290 and -290.
            const float top = static_cast<float>(height) / 2 - static_cast<float>(row * (kHeight + kHead));
            // The caption begins 20 pixels from the left edge, at -940, and is centred in the 40
            // pixels above the pictures.
            Make<Label>(*sheet, {20 - kWidth, top - kHead / 2.0f, 0}, Pivot::Left)->SetText(view);
            // These two names must be those given to Look, as they are the folders read here. The
            // rich role fills the left half from -960, the new one the right half from 0.
            for (const auto& [side, left] : {std::pair{"rich", -float{kWidth}}, std::pair{"new", 0.0f}}) {
                const std::optional<std::string> bytes = Files::Read(FileOf(view, side));
                if (!bytes) continue;  // only one of them has that tab
                auto* picture = Make<TextureWidget>(*sheet, {left, top - kHead, 0}, Pivot::TopLeft);
                picture->SetTexture(ReadPicture(view, *bytes));
                picture->SetSize(kWidth, kHeight);
            }
        }
        // Set last, when all labels and pictures hang below the sheet.
        sheet->SetLayer(UIRootInstrance::kLayer, true);
        // One step lets the new widgets be drawn before the picture is taken.
        Loop::Get().Step(0.02f);
        const bool isSaved = Picture::Save(m_folder + "/" + name);
        // Otherwise this sheet would still lie beneath the next one.
        sheet->Destroy();
        return isSaved;
    }
    template <class T>
    static T* Make(SceneObject& sheet, const Vector3& place, Pivot pivot) {
        SceneObject* object = SceneObject::Create("", &sheet);
        object->SetLocalPosition(place);
        T* widget = object->Add<T>();
        widget->SetPivot(pivot);
        return widget;
    }

    std::string m_folder, m_only;
    std::vector<std::string> m_views;
};
}  // namespace

// The table is built anew on each call, and its entries hold references to world, panels and name.
// That works because the chosen one runs before the function returns.
void OpenWindow(const std::string& name, PracticeWorld& world) {
    UIManager& panels = UIManager::instance();
    const auto thing = [] { return std::make_shared<Item>(kRobe, 1); };
    const std::map<std::string, std::function<void()>> opened = {
        {"UIAds", [&] { ShowAdverts(world); }},
        {"UIBraveTrailNPC", [] { Meet(100126); }},
        {"UICommonHint", [] { UIHelper::Ask(Helpers::Language(300605004, 20), {}); }},
        {"UICommonIntroduce", [&] { panels.OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(304201001)); }},
        {"UICommonShowReward", [&] { panels.OpenUI<UICommonShowReward>()->SetReward(Prizes()); }},
        {"UICopyMapFinishFace", [&] { WinDungeon(world); }},
        {"UIDevilcaveNpc", [] { Meet(100364); }},
        {"UIDicsount", &DiscountRequests::List},
        {"UIFaBaoTips",
         [] {
             const FaBaoList carried = FaBaoManager::instance().GetFaBaoBagList();
             if (!carried.empty()) UIFaBaoTips::Open(carried.front(), FaBaoPanelType::Wear);
         }},
        {"UIFaBaoTrialNPC", [] { Meet(100131); }},
        {"UIFightingChange", [&] { panels.OpenUI<UIFightingChange>()->ShowFighting(527'320, 521'200); }},
        {"UIForecastGuide", [] { ForecastDataMgr::instance().Use(kHero); }},
        {"UIGoodsTips",
         [&] { panels.OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, thing(), false); }},
        {"UIHorn",
         [&] {
             MarqueeData::instance().PushHorn(kNews);
             panels.OpenUI(name);
         }},
        {"UILotteryAward",
         [&] {
             // The window comes first here, as the prizes are handed to one that is already open;
             // the horn above has its news pushed before it opens.
             panels.OpenUI<UILotteryAward>();
             LotteryManager::instance().SetPrizes({}, Prizes());
         }},
        {"UIMarquee", [] { MarqueeData::instance().Push(kNews); }},
        {"UIMarqueeOther", [] { MarqueeData::instance().PushOther(kNews); }},
        {"UINewCitadelWorship", [&] { panels.OpenUI(name)->SetCommand("2"); }},
        {"UINpcFunc", [] { Meet(kGatekeeper); }},
        {"UINpcTalk", [] { Meet(kSmith); }},
        {"UIOfflineReward", [] { OfflineRewardManager::instance().Init(30'000, 52'000, Prizes()); }},
        {"UIOptionalBox",
         [&] {
             // The box has to be in the bag before its window opens, because the command is the ID
             // of that very item, not its kind. If it hasn't arrived, the command is 0.
             GiveItem(world.link, kBox, 1, 1);
             world.Advance(0.2f);
             const auto box = Helpers::playerData().m_items->GetPackageItemByConID(kBox);
             panels.OpenUI(name)->SetCommand(ToText(box ? box->ID() : 0));
         }},
        {"UIPlayerInfo", [] { PlayerRequests::Look(PracticePlayers().front().id); }},
        {"UIQuickBuy", [] { QuickBuyController::Request(kPage, 5); }},
        {"UINotice",
         [&] {
             NoticeDataManager::instance().notice = {{"今夜维护", "子时停服半个时辰，修缮青岚镇的石板路。"}};
             panels.OpenUI("UINotice");
         }},
        {"UIReviveHint", [&] { Fall(world); }},
        {"UIShop", [] { UIShop::Visit(kSmith, NpcServices_Type::Npc_Weapon); }},
    };
    // These windows belong to the time before a role enters, so the main window must not stand
    // behind them.
    constexpr std::string_view kBeforeTheGame[] = {"UIChoiceRole", "UIChoiceServer", "UICreateRole",
                                                   "UILogin",      "UIRecentServer", "UIRegister"};
    if (const Ref<IUIPanel> main = panels.GetUI("UIMain"); main && std::ranges::count(kBeforeTheGame, name) > 0)
        panels.CloseUI(*main);
    const auto known = opened.find(name);
    if (known == opened.end())
        panels.OpenUI(name);
    else
        known->second();
}

// The screen's size is set before the first pass, since SaveSheet lays out every picture as 960 by
// 540.
bool SaveWindowSheets(const std::string& folder, const std::string& only) {
    Screen::SetSize(kWidth, kHeight);
    Sheets sheets(folder, only);
    sheets.Look(PracticeWorld::Who::Rich, "rich");
    sheets.Look(PracticeWorld::Who::New, "new");
    return sheets.Save();
}
