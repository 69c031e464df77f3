#include "features/compose/compose_window.h"

#include "config/forging_tables.h"
#include "features/compose/hot_equip_compose.h"
#include "features/compose/rmb_equip_compose.h"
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
#include "ui/prop.h"
#include "units/npc_service.h"
#include "units/unit_records.h"

SCRIPT(EquipComposeTabList, (m_select, m_label), ())
SCRIPT(EquipComposeShowList, (m_select, m_cell, m_name), ())
SCRIPT(EquipComposeItem, (m_product, mNeedEquip, mNeedItem, m_name, mUseMaterials, mUpfight, mComposeBtn), (Compose))
SCRIPT(EquipCompose,
       (mTabList, mShowList, mComposeImteList, m_lists, m_equipRows, m_itemCompose, m_materials, m_price, m_none,
        m_RMBEquipCompose, m_hotEquipCompose, m_product, m_material, m_productName, m_productNote, m_materialName,
        m_materialCount, m_costCount, m_cost, m_composeBtn),
       (ClickCompose, ShowClick, ComposeItem))
SCRIPT(UIEquipCompose, (), ())
static const NpcService s_people{NpcServices_Type::Npc_EquipCompose, "UIEquipCompose"};

namespace {
using Condition = ComposeConditionType;
EquipComposeManager& Data() { return EquipComposeManager::instance(); }
ItemManager& Bag() { return *Helpers::playerData().m_items; }

bool IsForEquipment(const Equip_composeDef& def) { return def.m_tab_type == 1 || def.m_tab_type == 3; }

// What the player gets; nothing where the recipe has it for others only.
std::shared_ptr<PropData> ProductOf(const Equip_composeDef& def) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    const auto own = [&](int32_t id, int32_t number, int32_t sex) {
        const bool fits = id != 0 && (sex == Sex_Type::NoneSex || sex == player.m_sex);
        return fits ? std::make_shared<PropData>(id, number) : nullptr;
    };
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

bool IsForPlayer(const Equip_composeDef& def) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    const auto fits = [](int32_t wanted, int32_t any, int32_t is) { return wanted == any || wanted == is; };
    const bool isBarred = def.mConditionType == Condition::CareerAndSex &&
                          (!fits(def.mConditionParam1, 0, player.m_career) ||
                           !fits(def.mConditionParam2, static_cast<int32_t>(Sex_Type::NoneSex), player.m_sex));
    return !isBarred && ProductOf(def);
}

int32_t GetNumber(const ItemList& items) {
    int32_t number = 0;
    for (const auto& item : items) number += item->number();
    return number;
}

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
    const bool isByRebirth = def.mConditionType == Condition::ZSLevel && needed != 0;
    ItemList found;
    std::ranges::copy_if(items, std::back_inserter(found), [&](const auto& item) {
        const bool isPlain = item->GetItemType() == ITEM_TYPE::EQUIP_ITEM && item->iStrongLevel() == 0 &&
                             item->Consolidate() == 0 && item->Quality() <= static_cast<int32_t>(Item_Quality::Red);
        const bool isOfPart =
            item->Equipment() <= static_cast<int32_t>(EquipSlot::Ring) &&
            std::ranges::find(def.excludeEquipmentArror, item->Equipment()) == def.excludeEquipmentArror.end();
        const bool fits = isByRebirth ? item->ZsLevel() == needed : item->UseLevel() == needed && item->ZsLevel() == 0;
        return isPlain && isOfPart && fits;
    });
    return found;
}

std::string OwnedOf(int32_t owned, int32_t needed) {
    return Format("{0}{1}[-]/{2}", owned >= needed ? Helpers::ColorGreen : Helpers::ColorRed, owned, needed);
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
    m_name->SetText(IsForEquipment(def) ? Format(def.m_name, career) : def.m_name);
    ShowProduct(*m_cell, ProductOf(def));
}

void EquipComposeItem::SetData(const mEquipComposeData& recipe, const ItemList& bag) {
    const Equip_composeDef& def = *(m_def = recipe.mdef);
    const std::shared_ptr<PropData> product = ProductOf(def);
    const Item& item = *product->prop();
    ShowProduct(*m_product, product);
    m_name->SetText(item.ColoredName());
    mUpfight->SetActive(item.GetItemType() == ITEM_TYPE::EQUIP_ITEM &&
                        Helpers::playerData().m_equips->GetFightUp(item));

    const bool isByItem = def.mConditionType == Condition::CareerAndSex;
    mNeedNum = !isByItem ? def.mConditionParam2 : def.mConsumeItemID != 0 ? def.mConsumeItemNum : 0;
    m_first =
        isByItem ? GetPackageIDItem(bag, def.mConsumeItemID, def.mConsumeItemBind) : GetPackageLevelEquip(bag, def);
    const int32_t owned = GetNumber(m_first);
    mUseMaterials->Object().SetActive(!isByItem);
    mNeedEquip->Reset();
    if (!isByItem) {
        enum : int32_t { kOfLevel = 306500004, kOfRebirth, kOfRebirthAndPart };
        const auto& barred = def.excludeEquipmentArror;
        const int32_t text = def.mConditionType == Condition::Level   ? kOfLevel
                             : !barred.empty() && barred.front() == 0 ? kOfRebirth
                                                                      : kOfRebirthAndPart;
        mUseMaterials->SetText(
            Format("[FFFABC]{0}\n({1})", Helpers::Language(text, def.mConditionParam1), OwnedOf(owned, mNeedNum)));
    } else if (def.mConsumeItemID != 0) {
        mNeedEquip->Set(std::make_shared<PropData>(def.mConsumeItemID, mNeedNum));
        mNeedEquip->SetNumber(OwnedOf(owned, mNeedNum));
    }

    mNeedItemNum = def.mConsumeItemID2 != 0 ? def.mConsumeItemNum2 : 0;
    m_second = GetPackageIDItem(bag, def.mConsumeItemID2, def.mConsumeItemBind2);
    const int32_t ownedToo = GetNumber(m_second);
    mNeedItem->Reset();
    if (def.mConsumeItemID2 != 0) {
        mNeedItem->Set(std::make_shared<PropData>(def.mConsumeItemID2, mNeedItemNum));
        mNeedItem->SetNumber(OwnedOf(ownedToo, mNeedItemNum));
    }
    const bool isEnough = owned >= mNeedNum && ownedToo >= mNeedItemNum;
    mComposeBtn->Object().SetActive(recipe.show);
    mComposeBtn->Show(isEnough);
}

void EquipComposeItem::Compose() {
    EquipComposeManager::SendGetComposeItem(*m_def, m_first, mNeedNum, m_second, mNeedItemNum);
}

// ---- The window

// The premium and the hot pieces stand behind the first tab of recipes.
void EquipCompose::Show() {
    constexpr int32_t kPremium = 901110, kHot = 606807600;
    UIPanelControl::Show();
    std::vector<std::pair<ComposeType, std::string>> tabs;
    for (const EcomposeDef* def : Data().Tabs()) {
        tabs.emplace_back(static_cast<ComposeType>(def->m_type), def->m_typename);
        if (tabs.size() > 1) continue;
        tabs.emplace_back(ComposeType::RMBEquip, Helpers::Language(kPremium));
        tabs.emplace_back(ComposeType::HotEquip, Helpers::Language(kHot));
    }
    Helpers::ShowRows(mTabList, tabs,
                      [](EquipComposeTabList& tab, const auto& each) { tab.SetData(each.first, each.second); });
    m_none->SetActive(tabs.empty());
    if (tabs.empty()) return HidePages();
    const auto current = std::ranges::find_if(
        tabs, [](const auto& tab) { return tab.first == EquipComposeManager::m_CurrentComposeType; });
    SelectTab(*mTabList[static_cast<std::size_t>(current == tabs.end() ? 0 : current - tabs.begin())]);
}

void EquipCompose::HidePages() {
    for (const auto& page : {m_lists, m_equipRows, m_itemCompose}) page->SetActive(false);
    m_RMBEquipCompose->Object().SetActive(false);
    m_hotEquipCompose->Object().SetActive(false);
}

void EquipCompose::ClickCompose(SceneObject* tab) { SelectTab(*tab->Get<EquipComposeTabList>()); }

void EquipCompose::SelectTab(EquipComposeTabList& tab) {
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
    const std::vector<mEquipComposeData> lists = Data().GetShowListData();
    Helpers::ShowRows(mShowList, lists, [](EquipComposeShowList& list, const auto& first) { list.SetData(first); });
    Helpers::ShowFromStart(mShowList.front()->Object());
    for (const mEquipComposeData& first : lists) {
        if (first.mdef->m_showtype == Data().mCurrentShowType) return ShowList(first);
    }
}

void EquipCompose::ShowClick(SceneObject* list) { ShowList(list->Get<EquipComposeShowList>()->mdata); }

void EquipCompose::ShowList(const mEquipComposeData& first) {
    const int32_t showType = Data().mCurrentShowType = first.mdef->m_showtype;
    for (const auto& each : ShownRows(mShowList)) {
        each->m_select->SetQuietly(each->mdata.mdef && each->mdata.mdef->m_showtype == showType);
    }
    m_equipRows->SetActive(IsForEquipment(*first.mdef));
    m_itemCompose->SetActive(!IsForEquipment(*first.mdef));
    IsForEquipment(*first.mdef) ? SetEquipComposeData(first) : SetItemCompareData(first);
}

void EquipCompose::SetEquipComposeData(const mEquipComposeData& first) {
    std::vector<mEquipComposeData> recipes = Data().GetEquipComposeDataByShowType(first.mdef->m_showtype);
    std::erase_if(recipes, [](const mEquipComposeData& recipe) { return !IsForPlayer(*recipe.mdef); });
    const ItemList bag = Bag().GetPackageEquipAndExpendItems();
    Helpers::ShowRows(mComposeImteList, recipes,
                      [&](EquipComposeItem& row, const auto& recipe) { row.SetData(recipe, bag); });
}

void EquipCompose::SetItemCompareData(const mEquipComposeData& recipe) {
    const Equip_composeDef& def = *(m_item = recipe.mdef);
    const std::shared_ptr<PropData> product = ProductOf(def);
    ShowProduct(*m_product, product);
    m_productName->SetText(product && product->prop() ? product->prop()->ColoredName() : "");
    m_productNote->SetText(product && product->def() ? Replace(product->def()->m_description, "/n", "\n") : "");

    const bool needsItem = def.mConsumeItemID != 0 && def.mConsumeItemNum != 0;
    m_materials->SetActive(needsItem);
    if (needsItem) {
        const int32_t owned = GetNumber(
            ::GetPackageIDItem(Bag().GetPackageIDItem(def.mConsumeItemID), def.mConsumeItemID, def.mConsumeItemBind));
        m_material->Set(std::make_shared<PropData>(def.mConsumeItemID, def.mConsumeItemNum));
        m_material->SetNumber("");
        m_materialName->SetText(m_material->prop()->prop() ? m_material->prop()->prop()->ColoredName() : "");
        m_materialCount->SetText(OwnedOf(owned, def.mConsumeItemNum));
    }
    const std::string icon = Helpers::GetIconWithCurrencyType(def.mCurrencyType);
    const bool hasPrice = def.mCurrencyNum != 0 && !icon.empty();
    m_price->SetActive(hasPrice);
    if (hasPrice) {
        m_cost->SetSprite(icon);
        m_costCount->SetText(OwnedOf(Helpers::GetNumWithCurrencyType(def.mCurrencyType), def.mCurrencyNum));
    }
    m_composeBtn->Object().SetActive(recipe.show);
}

void EquipCompose::ComposeItem() {
    if (m_item) EquipComposeManager::SendGetComposeItem(*m_item, {}, 0, {}, 0);
}

void EquipCompose::Refresh() {
    if (!m_lists->IsActiveSelf()) return;
    for (const auto& list : ShownRows(mShowList)) {
        if (list->mdata.mdef && list->mdata.mdef->m_showtype == Data().mCurrentShowType) return ShowList(list->mdata);
    }
}
