/*
 * Shows the player's medal beside its next level and raises it by a repeating call. OneKey starts
 * or stops that call, and each time it fires Request checks the costs afresh, then either asks for
 * one level or stops and tells what is missing. ResetBtnsState is the common way to stop: it ends
 * the call and puts the start text back on the button. Refresh redraws everything from the medal
 * at hand, its row in the table and the row that this one names as next.
 */
#include "features/achievements/medal_page.h"

#include "config/cells.h"
#include "config/item_tables.h"
#include "config/settings.h"
#include "features/forge/forge_list.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/attribute_lines.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(UIMedal,
       (MainMedal, NextMainMedal, Name, NextName, order, NextMainMedalLevel, Fighting, MoreFighting, NeedLevel,
        NeedHonor, Attributes, NeedCoin, NeedMaterial, m_medal, m_none, m_next, m_price, m_full, m_LvUpBtn),
       (OneKey))

namespace {
constexpr const char* kAsking = "level up";

// A worn medal goes before a carried one, and of several carried ones the first is taken. Null if
// there is none.
std::shared_ptr<Item> Medal() {
    const PlayerData& player = Helpers::playerData();
    if (const auto worn = player.m_equips->GetEquipMentItem(EquipPart::Medal)) return worn;
    const ItemList carried = player.m_items->GetPackageTypeItem(ITEM_TYPE::HONOR_ITEM);
    return carried.empty() ? nullptr : carried.front();
}
const MedalDef* LevelOf(const Item& medal) { return MedalDefManager::instance().GetDataByID(medal.ItemID()); }

ItemStack MaterialOf(const MedalDef& level) {
    ItemStack material;
    Cells::Pair(level.m_cost_item, material.m_id, material.m_number);
    return material;
}
}  // namespace

void UIMedal::Created() {
    Listen(UIEventEnum::MedalReader, this, &UIMedal::Celebrate);
    // Lets code outside the page end a running series by an event.
    Listen(UIEventEnum::RemoveMedalOneKeyLvUpOn, this, &UIMedal::ResetBtnsState);
}
void UIMedal::Enabled() {
    ResetBtnsState();
    FreshPage::Enabled();
}

// Without this the repeating call could go on asking for levels while the page is hidden. The
// button's text is put right by Enabled.
void UIMedal::Disabled() { StopCall(kAsking); }

void UIMedal::Refresh() {
    constexpr int32_t kNeedsLevel = 800000;
    const std::shared_ptr<Item> medal = Medal();
    m_medal->SetActive(medal != nullptr);
    m_none->SetActive(medal == nullptr);
    // Hidden before the early return, so it stays hidden without a medal; it comes back below only
    // if there is a next level.
    m_LvUpBtn->Object().SetActive(false);
    if (!medal) return;
    medal->GetMedalAttribute(medal->ItemID());
    MainMedal->SetData(medal, false);
    Name->SetText(medal->ColoredName());
    Fighting->SetText(ToText(medal->Fighting()));
    const MedalDef* level = LevelOf(*medal);
    const MedalDef* next = level ? MedalDefManager::instance().GetDataByID(level->m_next_id) : nullptr;
    order->SetText(level ? Helpers::GetTransmigrationLevel(level->m_order, true) : "");
    m_next->SetActive(next != nullptr);
    m_price->SetActive(next != nullptr);
    // An item without a row in the table has no next level either, but it isn't shown as full.
    m_full->SetActive(level && !next);
    m_LvUpBtn->Object().SetActive(next != nullptr);

    const AttributeLines::List now = AttributeLines::Of(level ? AttributesOf(*level) : AttributeValues()),
                               then = AttributeLines::Of(next ? AttributesOf(*next) : AttributeValues());
    // The longer list sets the rows, so an attribute that first appears at the next level gets
    // one. With 2 lines now and 3 then there are three rows, and the new one has an empty old
    // value. At the top then is empty, and the present lines remain.
    const AttributeLines::List& longer = then.size() > now.size() ? then : now;
    // Matches by type, not by position, because the two lists may differ in length.
    const auto valueIn = [](const AttributeLines::List& lines, Attribute_Type type) {
        const auto found = std::ranges::find(lines, type, &AttributeLine::type);
        return found == lines.end() ? std::string() : found->value;
    };
    Helpers::ShowRows(Attributes, longer, [&](Change& row, const AttributeLine& line) {
        row.SetCaption(line.name);
        row.Set(valueIn(now, line.type), valueIn(then, line.type));
    });
    // What follows reads next and, through it, level. The text is cleared because one from an
    // earlier refresh would otherwise remain.
    if (!next) return MoreFighting->SetText("");

    // The player doesn't own the next level, so an item made from its id alone supplies the name
    // and the fighting value.
    const auto better = std::make_shared<Item>(level->m_next_id);
    better->GetMedalAttribute(level->m_next_id);
    NextMainMedal->SetData(better, false);
    NextName->SetText(better->ColoredName());
    NextMainMedalLevel->SetText(Helpers::GetTransmigrationLevel(next->m_order, true));
    MoreFighting->SetText(Format("+{0}", better->Fighting() - medal->Fighting()));
    const auto mark = [](Label& label, bool isEnough) { label.SetColor(Look::Named(isEnough ? "paper" : "worse")); };
    // The costs stand in the row of the present level, not in that of the level to be reached.
    // Request and the practice server read them there too.
    const ItemStack material = MaterialOf(*level);
    const int32_t honor = Helpers::playerData().m_honor;
    NeedCoin->Set(Currency_Type::BindGold_Type, level->m_cost_coin);
    NeedHonor->SetText(Format("{0}/{1}", honor, level->m_cost_honor));
    mark(*NeedHonor, honor >= level->m_cost_honor);
    NeedMaterial->Set(material.m_id, material.m_number);
    NeedLevel->SetText(Helpers::Language(kNeedsLevel, Helpers::GetTransmigrationLevel(level->m_level, false)));
    mark(*NeedLevel, Helpers::level() >= level->m_level);
}

// Pressed again during a series, it stops it. The first request goes out after one interval, not
// at once.
void UIMedal::OneKey() {
    constexpr int32_t kStop = 300003002;
    constexpr float kLeast = 0.1f;
    if (IsCallWaiting(kAsking)) return ResetBtnsState();
    const auto wanted =
        static_cast<float>(ConstDefineDefManager::instance().GetConstInt(ConstDefine::MedalOneKeyLvUpCD));
    // The constant is in milliseconds: 500 gives 0.5 seconds, while 50 would give 0.05 and is
    // raised to 0.1. The cast to float above keeps the fraction, which a division of integers
    // would drop.
    const float every = std::max(wanted / 1000, kLeast);
    m_LvUpBtn->m_label->SetText(Helpers::Language(kStop));
    CallLater(every, Callback(this, &UIMedal::Request), every, kAsking);
}
void UIMedal::ResetBtnsState() {
    constexpr int32_t kStart = 300003001;
    StopCall(kAsking);
    m_LvUpBtn->m_label->SetText(Helpers::Language(kStart));
}

// Stops before it tells what is missing.
void UIMedal::Request() {
    constexpr int32_t kHighest = 70067, kTooFew = 320364, kMissing = 606800017, kHonor = 80000012, kCoins = 80000001,
                      kNo = 70002, kWhere = 901091, kLevel = 70062;
    const std::shared_ptr<Item> medal = Medal();
    const MedalDef* level = medal ? LevelOf(*medal) : nullptr;
    if (!level) return ResetBtnsState();
    const PlayerData& player = Helpers::playerData();
    const ItemStack material = MaterialOf(*level);
    const int32_t owned = UIHelper::GetItemNumber(material.m_id);
    // number is what the level costs, has is what the player owns: with 3 of 5 it is called with 5
    // and 3.
    const auto buy = [&](int32_t item, const std::string& name, int32_t number, int32_t has) {
        ResetBtnsState();
        Helpers::Say(kMissing, name);  // the mall may not sell it
        UIHelper::QuickToBuy(item, number, has);
    };
    if (level->m_next_id == 0) {
        Helpers::Say(kHighest);
        ResetBtnsState();
        m_LvUpBtn->Object().SetActive(false);
    } else if (owned < material.m_number) {
        buy(material.m_id, Item(material.m_id).ColoredName(), material.m_number, owned);
    } else if (player.m_honor < level->m_cost_honor) {
        ResetBtnsState();
        // One button only closes the hint; the other closes it and then opens UIStrong.
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(
            HintType::Question, Helpers::Language(kTooFew, Helpers::Language(kHonor)), Helpers::Language(kNo),
            &UICommonHint::Close, Helpers::Language(kWhere), [] {
                UICommonHint::Close();
                UIManager::instance().OpenAlone("UIStrong", "7");
            });
    } else if (player.m_bindCoin < level->m_cost_coin) {
        // For coins the item to buy comes from the constants, as the row only gives an amount.
        buy(ConstDefineDefManager::instance().GetConstInt(ConstDefine::CoinSupplement), Helpers::Language(kCoins),
            level->m_cost_coin, player.m_bindCoin);
    } else if (Helpers::level() < level->m_level) {
        Helpers::Say(kLevel);
        ResetBtnsState();
    } else {
        MedalRequests::LevelUp(*medal);
    }
}

// Plays nothing while the page is inactive, and stops if no effect comes back. The parent is set
// before the position, because a local position is relative to the parent.
void UIMedal::Celebrate() {
    const Ref<ParticleSystemBase> effect =
        IsActive() ? EffectManager::instance().Play("ui_jinjiechenggong") : Ref<ParticleSystemBase>();
    if (!effect) return;
    effect->Object().SetParent(&MainMedal->Object());
    effect->Object().SetLocalPosition({});
    effect->AutoRemoveActive();
}
