/*
 * Shows one gift activity at a time: its two tabs, the chosen gift with its claim button, and the
 * title and the costume or weapon that it shows off. Choose sets the activity and picks the tab to
 * begin with; a click on a tab or a change of states redraws through Refresh and leaves that first
 * choice alone. A claim marks nothing here: it sends a request, and the new state returns through
 * the manager's BigGiftChoseType event.
 */
#include "features/vip/big_gift_window.h"

#include "config/activity_tables.h"
#include "config/appearance_tables.h"
#include "features/vip/big_gift.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/claim_button.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"
#include "units/weapon.h"

SCRIPT(BigGiftTab, (m_toggle, m_name, m_dot), ())
SCRIPT(BigGift,
       (m_tabs, m_name, m_description, m_condition, m_titlePower, m_fashionPower, m_titleIcon, m_weapon, m_costume,
        m_prop, m_claim),
       (OnTab))
SCRIPT(UIBigGift, (), ())

namespace {
using enum Activity_Type;
const BigGiftMgr& Gifts() { return BigGiftMgr::instance(); }

// For each class and sex "kind,model", a costume or a weapon.
std::pair<int32_t, std::string> ShowpieceOf(const std::string& args) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    const std::vector<std::string> pieces = Split(args, ';');
    const bool isKnown = player.m_career >= 1 && player.m_career <= 3;
    // Each career has two entries, sex 1 first. Career 2 with another sex gives (2 - 1) * 2 + 1 =
    // 3, the fourth entry; an unknown career takes the first one.
    const auto place = static_cast<std::size_t>(isKnown ? (player.m_career - 1) * 2 + (player.m_sex == 1 ? 0 : 1) : 0);
    const std::vector<std::string> piece = Split(place < pieces.size() ? pieces[place] : "", ',');
    // Kind 0 is neither costume nor weapon, so a list that is too short or an entry without a
    // model shows nothing.
    return piece.size() > 1 ? std::pair(ReadInt(piece[0]).value_or(0), piece[1]) : std::pair(0, std::string());
}
}  // namespace

void BigGift::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::BigGiftChoseType, this, &BigGift::HasChanged);
    m_claim->onClick = {this, &BigGift::Claim};
}
void BigGift::Show() {
    UIPanelControl::Show();
    // Picks the tab anew at each showing, as the states may have changed since the last one.
    Choose(m_type);
}
void BigGift::SetCommand(const std::string& command) {
    // Text that isn't a number leaves the activity as it was.
    if (const auto type = ReadInt(command)) Choose(static_cast<Activity_Type>(*type));
}
void BigGift::Choose(Activity_Type type) {
    m_type = type;
    m_chosen = FirstChosen();
    Refresh();
}
void BigGift::HasChanged(Activity_Type type) {
    // The manager raises this event for both activities after each message, so the other one's is
    // dropped here.
    if (type == m_type) Later();
}

// Prefers a gift that can be claimed, and the first if both can. Can and Can give 0, None and Can
// give 1, Have and Have give 0.
std::size_t BigGift::FirstChosen() const {
    const auto gifts = BigGiftMgr::GiftsOf(m_type);
    if (!gifts || gifts->prize().size() < 2) return 0;
    const BigGiftState first = Gifts().StateOf(*gifts->prize()[0]), second = Gifts().StateOf(*gifts->prize()[1]);
    // With today's gift taken, the window begins with the one that is still to come instead of the
    // one that is done.
    if (m_type == OnceRechargeGift && first == BigGiftState::Have && second == BigGiftState::Tomorrow) return 1;
    return first != BigGiftState::Can && second == BigGiftState::Can ? 1 : 0;
}

void BigGift::Refresh() {
    constexpr int32_t kForRecharge = 305500002, kForLevels = 305500001, kToday = 305500003, kTomorrow = 305500004,
                      kOfLevel = 305500005;
    const auto gifts = BigGiftMgr::GiftsOf(m_type);
    // ShowTitle and ShowFashion read the activity again without a test of their own, so they rely
    // on this one and must be called after it.
    if (!gifts || gifts->prize().size() < 2) return;
    const bool isForRecharge = m_type == OnceRechargeGift;
    m_name->SetText(gifts->name());
    m_description->SetText(Helpers::Language(isForRecharge ? kForRecharge : kForLevels));
    for (std::size_t i = 0; i < m_tabs.size(); ++i) {
        const PrizeData& gift = *gifts->prize()[i];
        m_tabs[i]->m_name->SetText(isForRecharge ? Helpers::Language(i == 0 ? kToday : kTomorrow)
                                                 : Helpers::Language(kOfLevel, gift.condition()));
        // Each tab has its own dot, so a waiting gift is seen while the other tab is open.
        m_tabs[i]->m_dot->SetActive(Gifts().StateOf(gift) == BigGiftState::Can);
        m_tabs[i]->m_toggle->SetQuietly(i == m_chosen);
    }
    ShowTitle();
    ShowFashion(gifts->def()->m_args);
    ShowGift(*gifts->prize()[m_chosen]);
}

void BigGift::OnTab(SceneObject* tab) {
    // The place of a tab in m_tabs is also the place of its gift among the prizes.
    const auto found = std::ranges::find_if(m_tabs, [&](const auto& each) { return &each->Object() == tab; });
    m_chosen = static_cast<std::size_t>(found - m_tabs.begin());
    Refresh();
}

// ---- What they show off

void BigGift::ShowTitle() {
    const TitleDef* title = nullptr;
    int32_t power = 0;
    for (const auto& gift : BigGiftMgr::GiftsOf(m_type)->prize()) {
        // A gift whose param2 isn't 0 brings the title with that id, and param1 is the title's
        // power. The first title found ends the search.
        if (title || gift->param2() == 0) continue;
        title = TitleDefManager::instance().GetDataByID(gift->param2());
        power = gift->param1();
    }
    m_titleIcon->Object().SetActive(title != nullptr);
    if (title) Helpers::SetTitleSprite(*title, *m_titleIcon, m_titleIcon->Object().Get<SpriteAnimation>(), true);
    m_titlePower->SetText(power > 0 ? Format("称号战力 +{0}", power) : "");
}

void BigGift::ShowFashion(const std::string& args) {
    enum : int32_t { kCostume = 1, kWeapon };
    const auto [kind, model] = ShowpieceOf(args);
    int32_t power = 0;
    for (const auto& gift : BigGiftMgr::GiftsOf(m_type)->prize()) {
        // Here param2 must be 0: param1 then is the power of the costume or weapon. Gifts with
        // (param1, param2) of (500, 7) and (300, 0) show 500 for title 7 and 300 for the fashion.
        if (power == 0 && gift->param2() == 0) power = gift->param1();
    }
    m_fashionPower->SetText(power > 0 ? Format("战力 +{0}", power) : "");
    // Called for a costume too, with an empty name, so that the weapon of the activity shown
    // before isn't asked for any longer.
    m_weapon->Show(kind == kWeapon ? model : "", [](SceneObject* weapon) {
        if (const auto& glow = weapon->GetOrAdd<WeaponControll>()->m_effect) glow->SetActive(true);  // as one of +12
    });
    m_costume->Object().SetActive(kind == kCostume);
    if (kind != kCostume) return;
    const GamePlayerInfo& player = Helpers::playerInfo();
    // The model wears the player's own career and sex, by which ShowpieceOf also chose the
    // costume.
    m_costume->SetEquipment({.m_career = static_cast<Career_Type>(player.m_career),
                             .m_sex = static_cast<Sex_Type>(player.m_sex),
                             .m_EquipMesh = model});
}

// ---- The chosen one

void BigGift::ShowGift(const PrizeData& gift) {
    constexpr int32_t kTomorrow = 305500004, kRecharge = 305500006, kRise = 305500007;
    const bool isForRecharge = m_type == OnceRechargeGift;
    m_condition->SetText(isForRecharge ? Format("当日充值满 [#gold]{0}[-] 元宝", gift.condition())
                                       : Format("角色达到 [#gold]{0}[-] 级", gift.condition()));
    Prop::ShowAll(m_prop, gift.props());
    using S = ClaimButton::State;
    // The default is None, which is also the state of a gift that the server hasn't named. Its
    // button then tells the way to the gift, and Claim opens that way.
    switch (Gifts().StateOf(gift)) {
        case BigGiftState::Can: return m_claim->Show(S::Reached, "");
        case BigGiftState::Have: return m_claim->Show(S::Taken, "");
        case BigGiftState::Tomorrow: return m_claim->Show(S::Open, Helpers::Language(kTomorrow), false);
        default: m_claim->Show(S::Open, Helpers::Language(isForRecharge ? kRecharge : kRise));
    }
}

void BigGift::Claim() {
    const auto gifts = BigGiftMgr::GiftsOf(m_type);
    // The button can be pressed before the activity is known, when Refresh has returned early and
    // drawn nothing.
    if (!gifts || m_chosen >= gifts->prize().size()) return;
    const PrizeData& gift = *gifts->prize()[m_chosen];
    if (Gifts().StateOf(gift) == BigGiftState::Can) {
        // With a full bag no request is sent, so the gift stays claimable.
        if (!Helpers::BagIsFull(gift.props(), true)) BigGiftMgr::BigGiftGetRewardReq(gifts->id(), gift.id());
    } else if (m_type == OnceRechargeGift) {
        UIHelper::OpenRechargeWnd();
    } else if (const Ref<IUIPanel> ways = UIManager::instance().OpenUI("UIStrong")) {
        ways->SetCommand("2");  // to more experience
    }
}
