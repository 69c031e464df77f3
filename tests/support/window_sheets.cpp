#include "support/window_sheets.h"

#include <filesystem>

#include "features/character/player_requests.h"
#include "features/item_card/goods_tips.h"
#include "features/login/notice_data.h"
#include "features/mall/quick_buy.h"
#include "features/shop/shop_window.h"
#include "framework/helpers/helpers.h"
#include "platform/assets/texture.h"
#include "platform/device/files.h"
#include "platform/draw/picture.h"
#include "platform/widgets/button.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/camera.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/npc_manager.h"
#include "units/npc_services.h"
#include "units/players_practice.h"

namespace {
constexpr int32_t kSmith = 100102, kGatekeeper = 100123, kRobe = 11012410, kPage = 41000010;
constexpr int32_t kWidth = 960, kHeight = 540, kHead = 40, kRows = 3;  // of a picture, its caption, and a sheet

// Windows that tell of something are opened by what they are about.
void Open(const std::string& name) {
    UIManager& panels = UIManager::instance();
    const auto thing = [] { return std::make_shared<Item>(kRobe, 1); };
    const std::map<std::string, std::function<void()>> opened = {
        {"UICommonHint", [] { UIHelper::Ask(Helpers::Language(300605004, 20), {}); }},
        {"UICommonIntroduce", [&] { panels.OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(304201001)); }},
        {"UICommonShowReward",
         [&] { panels.OpenUI<UICommonShowReward>()->SetReward({std::make_shared<PropData>(kRobe, 1)}); }},
        {"UIGoodsTips",
         [&] { panels.OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, thing(), false); }},
        {"UINpcFunc", [] { NpcManager::instance().Find(kGatekeeper)->_OnClick(); }},
        {"UINpcTalk", [] { NpcManager::instance().Find(kSmith)->_OnClick(); }},
        {"UIPlayerInfo", [] { PlayerRequests::Look(PracticePlayers().front().id, BeforeSee_Type::RankList_See); }},
        {"UIQuickBuy", [] { QuickBuyController::Request(kPage, 5); }},
        {"UINotice",
         [&] {
             NoticeDataManager::instance().notice = {{"今夜维护", "子时停服半个时辰，修缮青岚镇的石板路。"}};
             panels.OpenUI("UINotice");
         }},
        {"UIShop", [] { UIShop::Visit(kSmith, NpcServices_Type::Npc_Weapon); }},
    };
    const auto known = opened.find(name);
    if (known == opened.end())
        panels.OpenUI(name);
    else
        known->second();
}

class Sheets {
public:
    explicit Sheets(std::string folder) : m_folder(std::move(folder)) {}

    void Look(PracticeWorld::Who who, const std::string& side) {
        PracticeWorld world(who);
        for (const std::string& name : AllPanels()) {
            Open(name);
            world.Advance(0.6f);
            const Ref<IUIPanel> panel = UIManager::instance().GetUI(name);
            if (!panel) continue;
            Take(name, side);
            for (const Ref<Toggle>& tab : OtherTabs(panel->Object())) {
                if (!tab) continue;
                const std::string words = tab->m_label->Text();
                TouchTab(*tab);
                world.Advance(0.5f);
                Take(name + " " + words, side);
            }
            if (panel) UIManager::instance().CloseUI(*panel);
            UIManager::instance().CloseAllUI();
            UIManager::instance().OpenUI("UIMain");
            world.Advance(0.3f);
        }
    }

    bool Save() const {
        const TestClient client;
        std::string page = "<!DOCTYPE html><meta charset=utf-8><body style='margin:0;background:#120B0E'>\n";
        bool isSaved = !m_views.empty();
        for (std::size_t first = 0; first < m_views.size(); first += kRows) {
            const std::string name = Format("sheet_{0}.png", first / kRows + 1);
            isSaved = SaveSheet(first, name) && isSaved;
            page += Format("<img src='{0}' style='width:100%;display:block'>\n", name);
        }
        return Files::Write(m_folder + "/index.html", page) && isSaved;
    }

private:
    std::string FileOf(const std::string& view, const std::string& side) const {
        return Format("{0}/{1}/{2}.png", m_folder, side, view);
    }
    void Take(const std::string& view, const std::string& side) {
        Picture::Save(FileOf(view, side));
        if (std::find(m_views.begin(), m_views.end(), view) == m_views.end()) m_views.push_back(view);
    }

    bool SaveSheet(std::size_t first, const std::string& name) const {
        const auto rows = static_cast<int32_t>(std::min<std::size_t>(kRows, m_views.size() - first));
        const int32_t height = rows * (kHeight + kHead);
        Screen::SetSize(2 * kWidth, height);
        SceneObject* sheet = SceneObject::Create("Sheet", UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
        sheet->Add<DrawPanel>();
        for (int32_t row = 0; row < rows; ++row) {
            const std::string& view = m_views[first + static_cast<std::size_t>(row)];
            const float top = static_cast<float>(height) / 2 - static_cast<float>(row * (kHeight + kHead));
            Make<Label>(*sheet, {20 - kWidth, top - kHead / 2.0f, 0}, Pivot::Left)->SetText(view);
            for (const auto& [side, left] : {std::pair{"rich", -float{kWidth}}, std::pair{"new", 0.0f}}) {
                const std::optional<std::string> bytes = Files::Read(FileOf(view, side));
                if (!bytes) continue;  // only one of them has that tab
                auto* picture = Make<TextureWidget>(*sheet, {left, top - kHead, 0}, Pivot::TopLeft);
                picture->SetTexture(ReadPicture(view, *bytes));
                picture->SetSize(kWidth, kHeight);
            }
        }
        sheet->SetLayer(UIRootInstrance::kLayer, true);
        Loop::Get().Step(0.02f);
        const bool isSaved = Picture::Save(m_folder + "/" + name);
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

    std::string m_folder;
    std::vector<std::string> m_views;
};
}  // namespace

bool SaveWindowSheets(const std::string& folder) {
    Screen::SetSize(kWidth, kHeight);
    Sheets sheets(folder);
    sheets.Look(PracticeWorld::Who::Rich, "rich");
    sheets.Look(PracticeWorld::Who::New, "new");
    return sheets.Save();
}
