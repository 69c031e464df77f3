/*
 * Shows the card of an item, with the worn counterpart and a column of verb buttons beside it. A
 * request reaches ShowEquipGoodsTips, which hides all cards, puts the style into GoodsTipsManager,
 * picks and fills the cards, then asks the manager for the verbs. The style must be stored first,
 * because Found, the guild points and the verbs all read it from there. Cards are reused, so a
 * fill has to overwrite or switch off what the last item left. A press looks the item up again
 * before its verb runs.
 */
#include "features/item_card/goods_tips.h"

#include "config/forging_tables.h"
#include "config/settings.h"
#include "features/item_card/equip_source_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(TipSection, (m_names, m_values), ())
SCRIPT(TipsControl,
       (m_name, m_type, m_bind, m_levelValue, m_Sell, m_icon, m_qua, m_SellType, m_SellRow, m_CantSell, m_ScrollView,
        m_Table, m_sources),
       ())
SCRIPT(EquipGoodsTip,
       (m_isEquip, m_intensifybg, mConsolidatebg, m_intensify, mConsolidateLevel, m_curValue, m_sex, m_durableValue,
        m_startLabel, m_baseAttribute, m_consolidateAttribute, m_randAttribute, mhotAttribute),
       ())
SCRIPT(CompartGoodsTip, (m_ChangeShowBtn), (ChangeShow))
SCRIPT(OtherGoodsTip, (m_desValue, m_expItem, m_expValue, m_cost), ())
SCRIPT(GoodsTipsControl, (mequipGoodsTip, mcompartGoodsTip, motherGoodsTip, m_cards, m_verbs, m_first, m_other), ())
SCRIPT(UIGoodsTips, (), ())

namespace {
// In UI units.
constexpr int32_t kHead = 152, kMostBody = 660, kFoot = 32;
// The item stands at +228 and the worn piece at -228, so their middles are 456 apart.
constexpr float kBeside = 228;                   // of two cards, from the middle
constexpr float kVerbs = 28, kVerbsWidth = 232;  // beside the card; with their gap

bool IsOn(ConstDefine feature) { return ConstDefineDefManager::instance().GetConstInt(feature) != 0; }

// A requirement of zero is left out: level 70 with 2 rebirths gives "等级：70级2转". With neither the
// result is empty, and Write then hides the label.
std::string LevelText(const Item& item) {
    const std::string level = item.UseLevel() ? ToText(item.UseLevel()) + "级" : "";
    const std::string rebirths = item.ZsLevel() ? ToText(item.ZsLevel()) + "转" : "";
    return level.empty() && rebirths.empty() ? "" : "等级：" + level + rebirths;
}

// Switches the object both ways, so a label hidden for one item comes back for the next.
void Write(Label& label, const std::string& text) {
    label.SetText(text);
    label.Object().SetActive(!text.empty());
}
// Sets the colour in both cases; otherwise a warning would stay on the reused card for the next
// item.
void Warn(Label& label, bool isMissed) { label.SetColor(Look::Named(isMissed ? "worse" : "paper")); }

bool IsEquipment(const Item& item) { return item.GetItemType() == ITEM_TYPE::EQUIP_ITEM; }
// Medals and treasures have the look of equipment, but nothing worn beside them.
bool LooksLikeEquipment(const Item& item) {
    const ITEM_TYPE type = item.GetItemType();
    return IsEquipment(item) || type == ITEM_TYPE::HONOR_ITEM || type == ITEM_TYPE::FABAO_ITEM ||
           type == ITEM_TYPE::NONE;
}
}  // namespace

// ---- The card

void TipSection::Show(const AttributeLines::List& lines) {
    // Names and values go to two labels side by side, joined by line breaks, so both must get the
    // same number of lines. Values 5 and 7 become "5\n7", without a break at the end.
    std::string names, values;
    for (const AttributeLine& line : lines) {
        names += (names.empty() ? "" : "\n") + line.name;
        values += (values.empty() ? "" : "\n") + line.value;
    }
    m_names->SetText(names);
    m_values->SetText(values);
    Object().SetActive(!lines.empty());
}

void TipsControl::OnHide() { Object().SetActive(false); }

// The order matters: the card is filled through the virtual SetShowData, then laid out, and only
// then measured. A body of 300 gives a card of 152 + 300 + 32 = 484 at y 242. A body of 900 is cut
// to 660, which gives 844 at y 422, and the rest is reached by scrolling.
void TipsControl::ShowTips(const Item& item, float x) {
    Object().SetActive(true);
    SetShowData(item);
    std::vector<Arrangement*> rows = Object().AllBelow<Arrangement>();
    std::for_each(rows.rbegin(), rows.rend(), [](Arrangement* row) { row->LayOut(); });  // the inner ones first
    const int32_t body = std::min(static_cast<int32_t>(WidgetBounds(*m_Table, *m_Table).Size().y), kMostBody);
    m_ScrollView->SetHeight(static_cast<float>(body));
    m_ScrollView->ResetPosition();
    auto* card = Object().Get<Widget>();
    card->SetSize(card->Width(), kHead + body + kFoot);
    Object().SetLocalPosition({x, static_cast<float>(card->Height()) / 2, 0});
}

int32_t TipsControl::Height() const { return Need(Object().Get<Widget>()).Height(); }
void TipsControl::SetTop(float y) { Object().SetLocalPosition({Object().LocalPosition().x, y, 0}); }

// Between bag and guild warehouse things are counted in points.
void TipsControl::ShowGuildPoints(const Item& item) {
    // Overrides the sale row that SetShowData has just filled, so an item that cannot be sold
    // shows its points too. In other styles, or without item info, the usual price stays.
    const ShowGoodTipsType style = GoodsTipsManager::instance().m_CurrentStyle;
    const bool isIn = style == ShowGoodTipsType::SHOW_GUILDWHPUT, isOut = style == ShowGoodTipsType::SHOW_GUILDWHGET;
    if (!item.info() || (!isIn && !isOut)) return;
    m_SellRow->SetActive(true);
    m_CantSell->SetActive(false);
    m_Sell->SetText(ToText(isIn ? item.info()->m_leaguepoint_in : item.info()->m_leaguepoint_out));
    m_SellType->SetSprite(Money::Icon(Currency_Type::League_EquipDevote));
}

// Fills what all kinds share, except m_type, which the subclasses write after calling this.
void TipsControl::SetShowData(const Item& item) {
    m_name->SetText(item.ColoredName());
    m_icon->SetSprite(item.Icon());
    m_qua->SetSprite(Helpers::GetQualityIconName(item.Quality(), static_cast<int32_t>(item.EquipStartID())));
    m_bind->Object().SetActive(item.Bind() == 1);
    Write(*m_levelValue, LevelText(item));
    // Meeting a requirement exactly is enough: an item for level 70 is not marked for a player of
    // level 70.
    Warn(*m_levelValue, item.UseLevel() > Helpers::level() || item.ZsLevel() > Helpers::playerData().m_zsLevel);
    m_SellRow->SetActive(item.CanSell());
    m_CantSell->SetActive(!item.CanSell());
    m_Sell->SetText(ToText(item.SellValue()));
    m_SellType->SetSprite(item.SellType() == static_cast<int32_t>(Currency_Type::Shoe_Type) ? "Yuanbao" : "Gold");
    ShowGuildPoints(item);
    m_sources->SetSourceType(item.Preview());
}

// ---- Equipment

void EquipGoodsTip::SetIsEquip(bool isWorn) { m_isEquip->SetActive(isWorn); }

void EquipGoodsTip::SetShowData(const Item& item) {
    TipsControl::SetShowData(item);
    const GamePlayerInfo& player = Helpers::playerInfo();
    // Levels below 1 give an empty text, level 7 gives "+7".
    const auto mark = [](int32_t level) { return level < 1 ? "" : "+" + ToText(level); };
    m_intensify->SetText(mark(item.iStrongLevel()));
    m_intensifybg->SetSprite(
        item.iStrongLevel() ? Helpers::GetStrengthBgSprite(item.Quality(), item.UseLevel(), item.iStrongLevel()) : "");
    mConsolidateLevel->SetText(mark(item.Consolidate()));
    mConsolidatebg->SetSprite(item.Consolidate() < 1 ? "" : "Common_qianghuaQuality_Spr4");
    Write(*m_type, item.GetEquipmentTypeToString());
    m_curValue->SetText(Helpers::GetOccupationString(item.UseCareer()));
    Warn(*m_curValue, !item.FitsCareer(player.m_career));
    const bool isForMen = item.UseSex() == static_cast<int32_t>(Sex_Type::Male);
    // The line appears only when the item does not fit the player's sex, and then names the sex
    // that it is for.
    Write(*m_sex, item.FitsSex(player.m_sex) ? "" : isForMen ? "限男子" : "限女子");
    m_durableValue->SetText(ToText(item.Fighting()));
    m_startLabel->Object().SetActive(IsOn(ConstDefine::StarUpIsOpen));
    m_startLabel->SetText(Format("{0}品{1}星", item.EquipQuality(), item.EquipStart()));
    SetAttribute(item);
}

// Collects four lists and hands them to their sections. A list left empty hides its section, so a
// feature that is switched off needs no further handling here.
void EquipGoodsTip::SetAttribute(const Item& item) {
    AttributeLines::List base = AttributeLines::Of(item.BaseAttribute()), consolidated;
    const AttributeLines::List strong = AttributeLines::Of(item.BaseStrongAttribute());
    for (AttributeLine& line : base) {
        for (const AttributeLine& more : strong) {
            // The strengthening bonus is appended to the base line of the same type: 100 with a
            // bonus of 12 reads "100 +(12)", the second part in colour. A bonus without a base
            // line of its type is not shown.
            if (more.type == line.type) line.value += Format(" [64FB7E]+({0})[-]", more.value);
        }
        const ConsolidateDef* def = item.GetConsolidateDef();
        // Without a def there is no map to search, so the iterator is a mere placeholder. The next
        // line must test def first, since the comparison with end() would read through the null
        // pointer.
        const auto most = def ? def->mDicAttributeValueDic.find(line.type) : AttributeValues::const_iterator();
        if (!def || most == def->mDicAttributeValueDic.end()) continue;
        consolidated = {{line.type, line.name, Format("[00FFFF]0-{0}[-]", most->second)}};
    }
    if (item.LuckValue() > 0 && item.Equipment() == EquipSlot::Weapon) {
        base.push_back({Attribute_Type::Lucky_Value, Helpers::GetAttributeStringByType(Attribute_Type::Lucky_Value),
                        ToText(item.LuckValue())});
    }

    constexpr std::size_t kRolled = 3;
    AttributeLines::List rolled;
    if (IsOn(ConstDefine::EquipBaptizeIsOpen)) {
        rolled = AttributeLines::OfRolled(item, item.RandomAttribute());
        const XilianDef* def = XilianDefManager::instance().GetDataByID(item.ItemID());
        if (rolled.empty() && def)
            rolled.resize(static_cast<std::size_t>(std::max(def->m_fix_num, 0)), {{}, "", "??:??"});
        // Taking the smaller size means this can cut but never add blank lines: five placeholders
        // become three, two stay two.
        rolled.resize(std::min(rolled.size(), kRolled));
    }
    m_baseAttribute->Show(base);
    m_consolidateAttribute->Show(consolidated);
    m_randAttribute->Show(rolled);
    mhotAttribute->Show(AttributeLines::Of(item.HotEquipAttribute()));
}

void CompartGoodsTip::SetShowData(const Item& item) {
    EquipGoodsTip::SetShowData(item);
    // Records which worn piece the card shows. ChangeShow comes through here as well, so
    // m_compared follows when the player switches sides.
    GoodsTipsManager::instance().m_compared = Helpers::playerData().m_equips->GetEquipMentItemByID(item.ID());
    constexpr std::pair<EquipPart, EquipPart> kPairs[] = {{EquipPart::LeftBracelet, EquipPart::RightBracelet},
                                                          {EquipPart::LeftRing, EquipPart::RightRing}};
    // For a worn piece PackagePos is the body part it sits on. This card is filled with worn
    // pieces only, so the cast holds.
    const auto part = static_cast<EquipPart>(item.PackagePos());
    const EquipMents& worn = *Helpers::playerData().m_equips;
    // Cleared first, or the partner of an earlier bracelet or ring would remain for a piece that
    // has none. With the left ring on the card, the right one is looked up, and the other way
    // round.
    curChooseItem = nullptr;
    for (const auto& [left, right] : kPairs) {
        if (part == left) curChooseItem = worn.GetEquipMentItem(right);
        if (part == right) curChooseItem = worn.GetEquipMentItem(left);
    }
    m_ChangeShowBtn->SetActive(curChooseItem != nullptr);
}

void CompartGoodsTip::ChangeShow() {
    // ShowTips replaces curChooseItem while it is still reading the item, so this copy keeps the
    // item alive until the card is filled.
    const std::shared_ptr<Item> other = curChooseItem;
    if (!other) return;
    // ShowTips sets y from the new height of this card alone. Putting the old top back keeps it
    // level with the card beside it.
    const float top = Object().LocalPosition().y;
    ShowTips(*other, Object().LocalPosition().x);
    SetTop(top);
}

// ---- Other items

void OtherGoodsTip::SetShowData(const Item& item) {
    TipsControl::SetShowData(item);
    Write(*m_type, item.GetItemTypeToString());
    // Descriptions mark a line break with a slash and an n, which a label would print as they
    // stand.
    m_desValue->SetText(Replace(item.Description(), "/n", "\n"));
    // For an experience ball LuckValue is what has been gathered and Param2 what it holds. 500 of
    // 500 counts as full, and so does anything above.
    const bool isBall = item.UseType() == ITEM_USE_TYPE::ExpBall, isFull = item.LuckValue() >= item.Param2();
    m_expItem->SetActive(isBall);
    m_expValue->SetText(Format(isFull ? "[#better]{0}/{1}[-]" : "[#worse]{0}/{1}[-]", item.LuckValue(), item.Param2()));
    m_cost->Object().SetActive(item.GetItemType() == ITEM_TYPE::CHEST_ITEM &&
                               (item.detailtype() == 2 || item.detailtype() == 3));
    m_cost->SetText(Helpers::Language(5500009, item.Param2()));
}

// ---- The panel

void UIGoodsTips::ShowGoodsTips(ShowGoodTipsType type, const std::shared_ptr<Item>& item, bool /*ofAnother*/) {
    Tell(&GoodsTipsControl::ShowEquipGoodsTips, type, item);
}

void GoodsTipsControl::Created() {
    UIPanelControl::Created();
    // Buttons are bound once to an index, not to an action. Do looks the index up in m_shownVerbs
    // at the press, so a new item needs no new binding. Index 0 is m_first, and m_other[i] is
    // index i + 1.
    const auto bind = [this](Button& button, std::size_t verb) {
        UICommonMethod::SetUiEventListenerClick(&button, {this, [this, verb](SceneObject*) { Do(verb); }});
    };
    bind(*m_first, 0);
    for (std::size_t i = 0; i < m_other.size(); ++i) bind(*m_other[i], i + 1);
}

void GoodsTipsControl::ShowEquipGoodsTips(ShowGoodTipsType style, const std::shared_ptr<Item>& item) {
    using enum ShowGoodTipsType;
    mequipGoodsTip->OnHide();
    mcompartGoodsTip->OnHide();
    motherGoodsTip->OnHide();
    m_verbs->SetActive(false);
    GoodsTipsManager& manager = GoodsTipsManager::instance();
    manager.m_CurrentStyle = style;
    manager.m_compared = nullptr;
    m_CurrentItem = item;
    // Found reads both the style and m_CurrentItem, so they must be set by now. An item that
    // cannot be found at opening does not count as the player's, and Frame will not close its card
    // for being absent.
    m_isOwn = item && Found();
    // All cards are hidden by now, so these cases leave the panel without any card or verb.
    if (!item || style == SHOW_SHOP || style > SHOW_EXPBALL) return;
    const TipsControl& card = ShowCards(style, *item);
    m_shownVerbs = manager.VerbsOf(*item);
    ShowVerbs(card);
}

TipsControl& GoodsTipsControl::ShowCards(ShowGoodTipsType style, const Item& item) {
    using enum ShowGoodTipsType;
    // In the stores only true equipment gets the equipment card; elsewhere medals, treasures and
    // items without a type get it too. A worn item always does, an experience ball never.
    const bool inStore = style == SHOW_WHPUT || style == SHOW_WHGET || style == SHOW_LOTTERYWHGET ||
                         style == SHOW_GUILDWHPUT || style == SHOW_GUILDWHGET || style == SHOW_SMRITIPREVIEW;
    const bool asEquipment =
        style == SHOW_EQUIP || (style != SHOW_EXPBALL && (inStore ? IsEquipment(item) : LooksLikeEquipment(item)));
    if (!asEquipment) {
        motherGoodsTip->ShowTips(item);
        return *motherGoodsTip;
    }
    const bool isCompared =
        IsEquipment(item) && style != SHOW_EQUIP && style != SHOW_NOTHING && style != SHOW_SMRITIPREVIEW;
    // With nothing to compare, the single card stays in the middle.
    const std::shared_ptr<Item> worn = isCompared ? GoodsTipsManager::CheckCompareItem(item) : nullptr;
    mequipGoodsTip->SetIsEquip(style == SHOW_EQUIP);
    mequipGoodsTip->ShowTips(item, worn ? kBeside : 0);
    if (worn) {
        mcompartGoodsTip->SetIsEquip(true);
        mcompartGoodsTip->ShowTips(*worn, -kBeside);
        // The same lines lie at the same height.
        const auto top = static_cast<float>(std::max(mequipGoodsTip->Height(), mcompartGoodsTip->Height())) / 2;
        // ShowTips gave each card its own y, so both now take half of the greater height: cards of
        // 600 and 484 both get 300.
        mequipGoodsTip->SetTop(top);
        mcompartGoodsTip->SetTop(top);
    }
    return *mequipGoodsTip;
}

void GoodsTipsControl::ShowVerbs(const TipsControl& card) {
    const auto show = [](Button& button, const GoodsTipsBtn* verb) {
        button.Object().SetActive(verb != nullptr);
        if (!verb) return;
        button.m_label->SetText(verb->BtnName);
        // A verb without an action stays visible but cannot be pressed, as for a ball that is not
        // full yet.
        button.SetEnabled(verb->OnClick != nullptr);
    };
    // Null past the end hides the spare buttons. Verbs beyond the number of buttons are not shown.
    const auto verb = [this](std::size_t at) { return at < m_shownVerbs.size() ? &m_shownVerbs[at] : nullptr; };
    show(*m_first, verb(0));
    for (std::size_t i = 0; i < m_other.size(); ++i) show(*m_other[i], verb(i + 1));
    const Vector3 corner = card.Object().LocalPosition();
    const float width = static_cast<float>(Need(card.Object().Get<Widget>()).Width());
    // Starts 28 right of the card's edge: for a card 400 wide at x 228 that is 228 + 200 + 28 =
    // 456.
    m_verbs->SetLocalPosition({corner.x + width / 2 + kVerbs, corner.y, 0});
    m_verbs->SetActive(!m_shownVerbs.empty());
    // The cards move left by half the column's width, 116, so that cards and verbs together stay
    // centred.
    m_cards->SetLocalPosition({m_shownVerbs.empty() ? 0 : -kVerbsWidth / 2, 0, 0});
}

// What the player owns may have moved, changed or gone since the card was opened.
std::shared_ptr<Item> GoodsTipsControl::Found() const {
    const PlayerData& player = Helpers::playerData();
    // Callers must make sure that m_CurrentItem is set. Styles without a place of the player's own
    // return the item as it was given, so it never counts as gone.
    switch (GoodsTipsManager::instance().m_CurrentStyle) {
        case ShowGoodTipsType::SHOW_PACKAGE:
        case ShowGoodTipsType::SHOW_WHPUT:
        case ShowGoodTipsType::SHOW_GUILDWHPUT:
        case ShowGoodTipsType::SHOW_EXPBALL: return player.m_items->GetPackageItemByID(m_CurrentItem->ID());
        case ShowGoodTipsType::SHOW_WHGET: return player.m_items->GetWarehouseItemByID(m_CurrentItem->ID());
        case ShowGoodTipsType::SHOW_EQUIP: return player.m_equips->GetEquipMentItemByID(m_CurrentItem->ID());
        default: return m_CurrentItem;
    }
}

// On another map he wants his hands free.
void GoodsTipsControl::Frame() {
    // The search runs only after m_seen reports a change, not in each frame. m_isOwn also guards
    // Found against a null m_CurrentItem.
    const bool hasGone = m_seen.IsOld() && m_isOwn && !Found();
    if (hasGone || SceneHelper::IsChanging()) Close();
}

void GoodsTipsControl::Do(std::size_t verb) {
    constexpr int32_t kGone = 303701003;
    if (verb >= m_shownVerbs.size() || !m_CurrentItem || !m_shownVerbs[verb].OnClick) return;
    if (ItemRequests::IsSorting()) return SayTooFast();  // the card stays for the next press
    // A copy, since the action may close the panel or show another item, which would replace
    // m_shownVerbs while its own function is running.
    const auto act = m_shownVerbs[verb].OnClick;
    // The verb gets the item as it is now, not as it was at opening, so requests that send its
    // position use the present one.
    if (const std::shared_ptr<Item> item = Found()) return act(item);
    Helpers::Say(kGone);
    UIManager::instance().CloseUI<UIGoodsTips>();
}
