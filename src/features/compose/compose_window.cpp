/*
 * Fills the composing window: its tabs, the lists of recipes in a tab, the recipes of a list, and
 * what the chosen one gives and takes. Control runs downward from Show through SelectTab,
 * ShowList, ShowRecipe and ShowWork, each drawing its own part and then calling the next; the
 * premium and the hot tab leave that path in SelectTab and hand over to their own pages. The
 * current tab and list are kept in EquipComposeManager, while m_recipes holds what may be chosen
 * in the shown list. IngredientsOf decides which pieces of the bag would go, and the display, the
 * question before composing and the request for equipment rely on its order.
 */
#include "features/compose/compose_window.h"

#include "config/forging_tables.h"
#include "features/compose/hot_equip_compose.h"
#include "features/compose/rmb_equip_compose.h"
#include "features/item_card/equip_source_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/button_parts.h"
#include "ui/choice_list.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "units/npc_service.h"
#include "units/unit_records.h"

SCRIPT(EquipComposeTabList, (m_select, m_label), ())
SCRIPT(EquipComposeShowList, (m_select, m_cell, m_name), ())
SCRIPT(EquipComposeItem, (m_product, mUpfight), ())
SCRIPT(EquipCompose,
       (mTabList, mShowList, m_lists, m_recipe, m_none, m_RMBEquipCompose, m_hotEquipCompose, m_choice, m_product,
        m_gain, m_note, m_notYet, m_materials, m_price, m_composeBtn, m_source),
       (ClickCompose, ShowClick, Compose))
SCRIPT(UIEquipCompose, (), ())
static const NpcService s_people{NpcServices_Type::Npc_EquipCompose, "UIEquipCompose"};

namespace {
using Condition = ComposeConditionType;
EquipComposeManager& Data() { return EquipComposeManager::instance(); }
ItemManager& Bag() { return *Helpers::playerData().m_items; }

// Recipes of these two tabs go by pieces of the bag and offer every recipe of a list that suits
// the player; those of other tabs take one kind of item and stand alone.
bool IsForEquipment(const Equip_composeDef& def) { return def.m_tab_type == 1 || def.m_tab_type == 3; }

// What the player gets; nothing where the recipe has it for others only.
std::shared_ptr<PropData> ProductOf(const Equip_composeDef& def) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    // Gives nullptr for an id of 0 or for the other sex, and callers read that as a recipe which
    // is not for this player.
    const auto own = [&](int32_t id, int32_t number, int32_t sex) {
        const bool fits = id != 0 && (sex == Sex_Type::NoneSex || sex == player.m_sex);
        return fits ? std::make_shared<PropData>(id, number) : nullptr;
    };
    // A common award goes before those of the careers, so a recipe that has one ignores career and
    // sex here.
    if (def.mAwardItemID != 0) return std::make_shared<PropData>(def.mAwardItemID, def.mAwardItemNum);
    switch (static_cast<Career_Type>(player.m_career)) {
        case Career_Type::Warrior: return own(def.mZSAwardItemID, def.mZSAwardItemNum, def.mZSSex);
        case Career_Type::Master: return own(def.mFSAwardItemID, def.mFSAwardItemNum, def.mFSSex);
        case Career_Type::Taoist: return own(def.mDSAwardItemID, def.mDSAwardItemNum, def.mDSSex);
        default: return nullptr;
    }
}

void ShowProduct(Prop& cell, const std::shared_ptr<PropData>& product) {
    cell.Set(product);
    cell.SetNumber(product && product->number() > 1 ? ToText(product->number()) : "");
}

// Two tests: the career and sex that the condition names, and whether there is a product for this
// player at all. ShowRecipe uses the product without a null check because ShowList has dropped
// what fails here.
bool IsForPlayer(const Equip_composeDef& def) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    // A condition may hold a wildcard: 0 stands for any career, NoneSex for either sex.
    const auto fits = [](int32_t wanted, int32_t any, int32_t is) { return wanted == any || wanted == is; };
    const bool isBarred = def.mConditionType == Condition::CareerAndSex &&
                          (!fits(def.mConditionParam1, 0, player.m_career) ||
                           !fits(def.mConditionParam2, static_cast<int32_t>(Sex_Type::NoneSex), player.m_sex));
    return !isBarred && ProductOf(def);
}

// What the player has put into a piece: its gems, and the steps of all other work on it.
std::pair<int64_t, int64_t> AddedTo(const Item& piece) {
    // The first number counts filled holes. The second counts the holes themselves, filled or not,
    // so a piece with a gem in it has a second number above 0 as well; Make needs to look at that
    // one alone.
    const auto& holes = piece.GetStone_Item_Info();
    return {std::ranges::count_if(holes, [](const auto& hole) { return hole.strone_data_id != 0; }),
            std::ssize(holes) + piece.iStrongLevel() + piece.Consolidate() + piece.EquipQuality() + piece.EquipStart() +
                piece.LuckValue()};
}

// Adds up stack sizes, not entries: stacks of 5 and 3 count as 8.
int32_t GetNumber(const ItemList& items) {
    int32_t number = 0;
    for (const auto& item : items) number += item->number();
    return number;
}

// A bind of -1 takes bound and unbound items alike; another value has to match exactly. The order
// of the bag is kept.
ItemList GetPackageIDItem(const ItemList& items, int32_t itemId, int32_t bind) {
    ItemList found;
    std::ranges::copy_if(items, std::back_inserter(found), [&](const auto& item) {
        return item->ItemID() == itemId && (bind == -1 || item->Bind() == bind);
    });
    return found;
}

// Plain pieces of that level, or of that rebirth.
ItemList GetPackageLevelEquip(const ItemList& items, const Equip_composeDef& def) {
    const int32_t needed = def.mConditionParam1;
    // Without a rebirth number the condition falls back to the use level, as for the other kinds
    // of condition.
    const bool isByRebirth = def.mConditionType == Condition::ZSLevel && needed != 0;
    ItemList found;
    std::ranges::copy_if(items, std::back_inserter(found), [&](const auto& item) {
        const bool isPlain = item->GetItemType() == ITEM_TYPE::EQUIP_ITEM && item->iStrongLevel() == 0 &&
                             item->Consolidate() == 0 && item->Quality() <= static_cast<int32_t>(Item_Quality::Red);
        // Parts beyond Ring are left out, and so are those that the recipe excludes.
        const bool isOfPart =
            item->Equipment() <= static_cast<int32_t>(EquipSlot::Ring) &&
            std::ranges::find(def.excludeEquipmentArror, item->Equipment()) == def.excludeEquipmentArror.end();
        // By level, a piece with a rebirth requirement does not count, even if its use level
        // matches.
        const bool fits = isByRebirth ? item->ZsLevel() == needed : item->UseLevel() == needed && item->ZsLevel() == 0;
        return isPlain && isOfPart && fits;
    });
    return found;
}

// One kind of what a recipe takes, and those of the bag that would do.
struct Ingredient {
    int32_t item = 0;  // 0: any piece of that level
    std::string name;
    ItemList owned;  // the first ones go
    int32_t needed = 0;
    ItemList pieces;  // of equipment: the very ones that go; none while there are too few
};

std::string NamesOf(const ItemList& items) {
    std::string names;
    for (const auto& item : items) names += (names.empty() ? "" : "、") + item->ColoredName();
    return names;
}

std::string LevelOf(const Equip_composeDef& def) {
    enum : int32_t { kOfLevel = 306500004, kOfRebirth, kOfRebirthAndPart };
    // A rebirth recipe whose excluded parts start with 0 gets the plain rebirth text; with no
    // excluded parts, or another one in front, it gets the text that also speaks of the part.
    const auto& barred = def.excludeEquipmentArror;
    const int32_t text = def.mConditionType == Condition::Level   ? kOfLevel
                         : !barred.empty() && barred.front() == 0 ? kOfRebirth
                                                                  : kOfRebirthAndPart;
    return Helpers::Language(text, def.mConditionParam1);
}

Ingredient ItemIngredient(const ItemList& bag, int32_t item, int32_t number, int32_t bind) {
    return {item, Item(item).ColoredName(), GetPackageIDItem(bag, item, bind), number};
}

// Equipment takes one or two kinds of the first; what is made of things alone takes any of the bag.
std::vector<Ingredient> IngredientsOf(const Equip_composeDef& def) {
    // With a CareerAndSex condition the two parameters hold career and sex, so they can't be read
    // as level and number; such a recipe names its first material by item id instead.
    const bool isByLevel = IsForEquipment(def) && def.mConditionType != Condition::CareerAndSex;
    // Equipment recipes need equipment and consumables in one list, since either kind can be a
    // material. For other recipes the bag is narrowed to the single item they take.
    const ItemList bag =
        IsForEquipment(def) ? Bag().GetPackageEquipAndExpendItems() : Bag().GetPackageIDItem(def.mConsumeItemID);
    std::vector<Ingredient> materials;
    // By level, the second condition parameter is the number of pieces needed, and item 0 marks
    // the row as "any piece of that level" for ShowWork and ShowIngredient.
    if (isByLevel) materials.push_back({0, LevelOf(def), GetPackageLevelEquip(bag, def), def.mConditionParam2});
    if (!isByLevel && def.mConsumeItemID != 0)
        materials.push_back(ItemIngredient(bag, def.mConsumeItemID, def.mConsumeItemNum, def.mConsumeItemBind));
    if (IsForEquipment(def) && def.mConsumeItemID2 != 0)
        materials.push_back(ItemIngredient(bag, def.mConsumeItemID2, def.mConsumeItemNum2, def.mConsumeItemBind2));
    for (auto& [item, name, owned, needed, pieces] : materials) {
        // Looking at the first entry is enough: the owned items either share one item id or were
        // picked as equipment. Stacks of things keep the order of the bag.
        if (owned.empty() || owned.front()->GetItemType() != ITEM_TYPE::EQUIP_ITEM) continue;
        // Gems weigh first, then other work, then fighting power. A piece without gems and with 12
        // steps of work goes before one with a single gem and 2 steps. The sort is stable, so
        // equal pieces keep the order of the bag and a repeated call names the same ones.
        std::ranges::stable_sort(owned, {},  // first what the player misses least
                                 [](const auto& piece) { return std::pair(AddedTo(*piece), piece->Fighting()); });
        // While there are too few, pieces stays empty: with 2 owned and 3 needed none is named.
        // ShowIngredient then shows the general name, and ShowWork can offer a source.
        if (std::ssize(owned) >= needed) pieces.assign(owned.begin(), owned.begin() + needed);
    }
    return materials;
}
ItemList PiecesOf(const std::vector<Ingredient>& materials) {
    ItemList pieces;
    for (const Ingredient& each : materials) pieces.insert(pieces.end(), each.pieces.begin(), each.pieces.end());
    return pieces;
}

void ShowIngredient(Cost& row, const Ingredient& material) {
    const int32_t owned = GetNumber(material.owned);
    const ItemList& pieces = material.pieces;
    // The very piece that would go is preferred over a bare sample of the item. Too few pieces of
    // a level leave neither, and the cell gets a placeholder picture below.
    row.m_cell->Set(!pieces.empty()      ? std::make_shared<PropData>(pieces.front())
                    : material.item != 0 ? std::make_shared<PropData>(material.item)
                                         : nullptr);
    if (!row.m_cell->prop()) row.m_cell->m_sprite->SetSprite("breastplate#C9BBA8");
    row.m_cell->HideNumber();
    row.m_name->SetText(pieces.empty() ? material.name : NamesOf(pieces));
    row.m_have->SetText(Format("{0}/{1}", owned, material.needed));
    row.m_have->SetColor(Look::Named(owned >= material.needed ? "better" : "worse"));
}

// Collects the ingredients anew rather than taking those on display, so that the request matches
// the bag at the moment of sending.
void Request(const Equip_composeDef& def) {
    std::vector<Ingredient> materials = IsForEquipment(def) ? IngredientsOf(def) : std::vector<Ingredient>();
    // The request has places for two materials. Missing ones become empty lists with a needed
    // number of 0, and for recipes that are not for equipment both are.
    materials.resize(2);
    EquipComposeManager::SendGetComposeItem(def, materials[0].owned, materials[0].needed, materials[1].owned,
                                            materials[1].needed);
}

// Asks first where that takes a piece which the player has put something into.
void Make(const Equip_composeDef& def) {
    // Holds equipment alone, since consumables never get into pieces. A recipe that uses up
    // nothing but things is therefore requested without a question.
    const ItemList pieces = PiecesOf(IngredientsOf(def));
    ItemList dear;
    std::ranges::copy_if(pieces, std::back_inserter(dear),
                         [](const auto& piece) { return AddedTo(*piece).second > 0; });
    if (dear.empty()) return Request(def);
    // The answer may come much later, so the pieces named in the question are kept and compared
    // with a fresh choice. The recipe is captured by address: def has to be a row of the table,
    // not a temporary.
    UIHelper::Ask(Format("{0}会被用掉，连同它的强化、星级、祝福、孔位和宝石。确定合成吗？", NamesOf(dear)),
                  [def = &def, pieces] {
                      const auto idOf = [](const auto& piece) { return piece->ID(); };
                      // Compares ids in order, not pointers. If the bag has changed which pieces
                      // would go, Make starts over, and asks again if the new choice holds worked
                      // pieces too.
                      const bool isSame = std::ranges::equal(PiecesOf(IngredientsOf(*def)), pieces, {}, idOf, idOf);
                      isSame ? Request(*def) : Make(*def);
                  });
}
}  // namespace

// ---- Rows

void EquipComposeTabList::SetData(ComposeType type, const std::string& caption) {
    mType = type;
    m_label->SetText(caption);
}

void EquipComposeShowList::SetData(const mEquipComposeData& first) {
    mdata = first;
    const Equip_composeDef& def = *first.mdef;
    const std::string career = Helpers::GetCareer(Helpers::playerInfo().m_career);
    // Names of equipment lists are patterns with a place for the career; other names are used as
    // they are, without formatting.
    m_name->SetText(IsForEquipment(def) ? Format(def.m_name, career) : def.m_name);
    const auto recipes = Data().GetEquipComposeDataByShowType(def.m_showtype);
    // The first recipe of a list may be for another career or sex, so the picture comes from the
    // first one that suits the player. If there is none the cell stays empty.
    const auto own = std::ranges::find_if(recipes, [](const auto& recipe) { return IsForPlayer(*recipe.mdef); });
    ShowProduct(*m_cell, own == recipes.end() ? nullptr : ProductOf(*own->mdef));
}

void EquipComposeItem::SetData(const Equip_composeDef& recipe) {
    const std::shared_ptr<PropData> product = ProductOf(recipe);
    ShowProduct(*m_product, product);
    const Item* item = product ? product->prop().get() : nullptr;
    // The comparison with worn equipment makes sense for equipment alone; the type is tested
    // before GetFightUp is asked.
    mUpfight->SetActive(item && item->GetItemType() == ITEM_TYPE::EQUIP_ITEM &&
                        Helpers::playerData().m_equips->GetFightUp(*item));
}

// ---- The window

void EquipCompose::Created() {
    UIPanelControl::Created();
    m_choice->onChosen = Callback(this, &EquipCompose::ShowRecipe);
}

// The premium and the hot pieces stand behind the first tab of recipes.
void EquipCompose::Show() {
    constexpr int32_t kPremium = 901110, kHot = 606807600;
    UIPanelControl::Show();
    std::vector<std::pair<ComposeType, std::string>> tabs;
    for (const EcomposeDef* def : Data().Tabs()) {
        tabs.emplace_back(static_cast<ComposeType>(def->m_type), def->m_typename);
        // After the first recipe tab the list holds one entry and the two special tabs are added;
        // from then on it holds more. Recipe tabs A and B give A, premium, hot, B. Without recipe
        // tabs there are no special ones either.
        if (tabs.size() > 1) continue;
        tabs.emplace_back(ComposeType::RMBEquip, Helpers::Language(kPremium));
        tabs.emplace_back(ComposeType::HotEquip, Helpers::Language(kHot));
    }
    Helpers::ShowRows(mTabList, tabs,
                      [](EquipComposeTabList& tab, const auto& each) { tab.SetData(each.first, each.second); });
    m_none->SetActive(tabs.empty());
    if (tabs.empty()) return HidePages();
    // Reopens the tab that was current last. If that tab is no longer there, the first one is
    // taken.
    const auto current = std::ranges::find_if(
        tabs, [](const auto& tab) { return tab.first == EquipComposeManager::m_CurrentComposeType; });
    SelectTab(*mTabList[static_cast<std::size_t>(current == tabs.end() ? 0 : current - tabs.begin())]);
}

// Hides all pages, so that SelectTab needs to show just the one it wants.
void EquipCompose::HidePages() {
    m_lists->SetActive(false);
    m_recipe->SetActive(false);
    m_RMBEquipCompose->Object().SetActive(false);
    m_hotEquipCompose->Object().SetActive(false);
}

void EquipCompose::ClickCompose(SceneObject* tab) { SelectTab(*tab->Get<EquipComposeTabList>()); }

void EquipCompose::SelectTab(EquipComposeTabList& tab) {
    // Has to be set before GetShowListData below, which filters by it.
    EquipComposeManager::m_CurrentComposeType = tab.mType;
    for (const auto& each : ShownRows(mTabList)) each->m_select->SetQuietly(each.Get() == &tab);
    HidePages();
    if (tab.mType == ComposeType::RMBEquip) {
        m_RMBEquipCompose->Object().SetActive(true);
        return m_RMBEquipCompose->OnClickCompose();
    }
    if (tab.mType == ComposeType::HotEquip) {
        m_hotEquipCompose->Object().SetActive(true);
        return m_hotEquipCompose->OnClickCompose();
    }
    m_lists->SetActive(true);
    // Another tab or list starts without the former choice. Refresh comes to ShowList without this
    // step, so a change in the bag does not reset the choice.
    m_choice->Forget();
    // This call also picks mCurrentShowType, which the loop below looks for; the rows are drawn
    // first because ShowList marks one of them.
    const std::vector<mEquipComposeData> lists = Data().GetShowListData();
    Helpers::ShowRows(mShowList, lists, [](EquipComposeShowList& list, const auto& first) { list.SetData(first); });
    Helpers::ShowFromStart(mShowList.front()->Object());
    for (const mEquipComposeData& first : lists) {
        if (first.mdef->m_showtype == Data().mCurrentShowType) return ShowList(first);
    }
}

void EquipCompose::ShowClick(SceneObject* list) {
    m_choice->Forget();
    ShowList(list->Get<EquipComposeShowList>()->mdata);
}

void EquipCompose::ShowList(const mEquipComposeData& first) {
    // Stored in the manager so that Refresh can find the same list again.
    const int32_t showType = Data().mCurrentShowType = first.mdef->m_showtype;
    for (const auto& each : ShownRows(mShowList)) {
        each->m_select->SetQuietly(each->mdata.mdef && each->mdata.mdef->m_showtype == showType);
    }
    m_recipes = Data().GetEquipComposeDataByShowType(showType);
    // An equipment list keeps each recipe that suits the player. In other lists the recipe at the
    // head is the whole content, and the rest is dropped.
    std::erase_if(m_recipes, [&](const mEquipComposeData& recipe) {
        return !IsForPlayer(*recipe.mdef) || (!IsForEquipment(*first.mdef) && recipe.mdef != first.mdef);
    });
    m_choice->Show<EquipComposeItem>(
        m_recipes, [](const mEquipComposeData& recipe) { return recipe.mdef->m_id; },
        [](EquipComposeItem& row, const mEquipComposeData& recipe) { row.SetData(*recipe.mdef); });
    // With a single recipe there is nothing to choose; it is shown below without the choice.
    m_choice->Object().SetActive(m_recipes.size() > 1);
    ShowRecipe();
}

void EquipCompose::ShowRecipe() {
    // The choice is an id and is looked up among the present recipes. If it is not there, or the
    // list is empty, the recipe page is hidden.
    const auto chosen =
        std::ranges::find(m_recipes, m_choice->Chosen(), [](const auto& each) { return each.mdef->m_id; });
    m_recipe->SetActive(chosen != m_recipes.end());
    if (chosen == m_recipes.end()) return;
    const Equip_composeDef& def = *chosen->mdef;
    const std::shared_ptr<PropData> product = ProductOf(def);
    const std::shared_ptr<Item> item = product->prop();
    const bool isEquipment = item->GetItemType() == ITEM_TYPE::EQUIP_ITEM;
    m_product->Show(item);
    if (product->number() > 1) m_product->m_name->SetText(Format("{0} ×{1}", item->ColoredName(), product->number()));
    if (!isEquipment) m_product->m_detail->SetText("");
    m_gain->Object().SetActive(isEquipment);
    if (isEquipment) m_gain->Show(*item, nullptr);
    m_note->SetText(isEquipment ? "" : Replace(item->Description(), "/n", "\n"));
    ShowWork(*chosen);
}

// What it takes, and whether the player may.
void EquipCompose::ShowWork(const mEquipComposeData& recipe) {
    const Equip_composeDef& def = *recipe.mdef;
    const std::vector<Ingredient> materials = IngredientsOf(def);
    Helpers::ShowRows(m_materials, materials, &ShowIngredient);
    constexpr int32_t kBosses = 2;  // drop pieces of every level
    m_source->Show(kBosses);
    // Shown when a material that goes by level has too few pieces. A missing item with an id of
    // its own does not bring it up.
    m_source->Object().SetActive(
        std::ranges::any_of(materials, [](const Ingredient& each) { return each.item == 0 && each.pieces.empty(); }));
    m_price->Object().SetActive(def.mCurrencyNum != 0);
    if (def.mCurrencyNum != 0) m_price->Set(static_cast<Currency_Type>(def.mCurrencyType), def.mCurrencyNum);
    m_notYet->Object().SetActive(!recipe.show);
    // A level above the player's means that he is looking at recipes of a later level: at level 40
    // with the first recipes at 60 it reads "60级开放". Otherwise the recipe is in his range but not
    // usable yet.
    m_notYet->SetText(Data().OpenLevel() > Helpers::level() ? Format("{0}级开放", Data().OpenLevel())
                                                            : "该配方尚未开放");
    m_composeBtn->Object().SetActive(recipe.show);
    const ItemList pieces = PiecesOf(materials);
    Meaning::Set(m_composeBtn->Object(), pieces.empty() ? 0 : pieces.front()->ID());
    // Tells the button whether there is enough of every material; the price is not part of this
    // test.
    m_composeBtn->Object().Get<ScaleButton>()->Show(
        std::ranges::all_of(materials, [](const Ingredient& each) { return GetNumber(each.owned) >= each.needed; }));
}

void EquipCompose::Compose() {
    // Looks the chosen id up in the table itself, because Make keeps the address of the recipe
    // beyond this call.
    const Equip_composeDef* def =
        Equip_composeDefManager::instance().GetDataByID(static_cast<int32_t>(m_choice->Chosen()));
    if (def && !m_choice->HasMovedOn()) Make(*def);
}

void EquipCompose::Refresh() {
    // On the premium and hot pages the lists are hidden, and there is nothing to redraw here.
    if (!m_lists->IsActiveSelf()) return;
    for (const auto& list : ShownRows(mShowList)) {
        // Draws the list again from its own row, without going back through SelectTab, which would
        // pick a list anew.
        if (list->mdata.mdef && list->mdata.mdef->m_showtype == Data().mCurrentShowType) return ShowList(list->mdata);
    }
}
