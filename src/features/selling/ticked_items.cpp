/*
 * Remembers by item id what the player has ticked, and lets him give away whole qualities at once.
 * SetList lays out the cells, a touch flips a tick and reports it, and Ticked fetches the ticked
 * things from the bag anew. QualityChoice goes in two steps: Ask stores what to do and shows the
 * choice, then OnAgree gathers the pieces and puts a second question, and the stored action runs
 * from the answer to that one.
 */
#include "features/selling/ticked_items.h"

#include "features/item_card/goods_tips.h"
#include "framework/helpers/helpers.h"
#include "items/bag_lot.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"

SCRIPT(SellItemPrefab, (m_toggle), ())
SCRIPT(TickedItems, (m_cells, m_none), ())
SCRIPT(QualityTick, (m_quality, m_select, m_label), ())
SCRIPT(QualityChoice, (m_qualities, m_title, m_agree), (Close, OnAgree))

// ---- The list

void TickedItems::SetList(const ItemList& items) {
    m_items = items;
    // Without this the ids of things that have left the list would stay in the set. With 2 and 3
    // ticked and only 3 still listed, 3 is left.
    std::erase_if(m_ticked, [&](int64_t id) {
        return std::ranges::none_of(m_items, [&](const auto& item) { return item->ID() == id; });
    });
    Helpers::ShowRows(m_cells, m_items, &Item::ID, [this](SellItemPrefab& cell, const std::shared_ptr<Item>& item) {
        cell.SetData(item, ShowGoodTipsType::SHOW_SHOP);
        cell.onTouch = {this, [this, item] {
                            // erase returns 0 when the id wasn't ticked, and only then is it
                            // inserted. The set is up to date before onTouch runs, so a listener
                            // may call Ticked and gets the new state.
                            if (!m_ticked.erase(item->ID())) m_ticked.insert(item->ID());
                            Refresh();
                            onTouch(item);
                        }};
    });
    m_none->SetActive(m_items.empty());
    Refresh();
}

void TickedItems::Refresh() {
    // Cell i shows item i. That holds once ShowRows has laid out the rows for the same m_items, so
    // this must not run between a change of the list and ShowRows.
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        m_cells[i]->m_toggle->SetActive(m_ticked.contains(m_items[i]->ID()));
    }
}

ItemList TickedItems::Ticked() const {
    ItemList ticked;
    for (const auto& item : m_items) {
        if (!m_ticked.contains(item->ID())) continue;
        // The list may be older than the bag, so the thing is looked up by id for its present slot
        // and amount. One that is gone by now is left out.
        if (const auto now = Helpers::playerData().m_items->GetPackageItemByID(item->ID())) ticked.push_back(now);
    }
    return ticked;
}

// ---- Whole qualities

static std::set<int32_t> QualitiesOf(const ItemList& items) {
    // A set keeps the qualities sorted and single; Warning relies on its last one being the best.
    std::set<int32_t> qualities;
    for (const auto& item : items) qualities.insert(item->Quality());
    return qualities;
}

void QualityChoice::Ask(const std::string& verb, const std::string& question, bool (*mayGo)(const Item&),
                        void (*lose)(const BagLot&)) {
    // Kept until OnAgree needs them. The two functions are plain pointers, so they can't carry any
    // state of the caller's.
    m_question = question;
    m_mayGo = mayGo;
    m_lose = lose;
    m_title->SetText(Format("{0}哪些装备", verb));
    m_agree->m_label->SetText(verb);
    for (const auto& each : m_qualities) {
        each->m_label->SetText(Helpers::GetStringByQuality(each->m_quality));
        // Each opening ticks the qualities up to green again and unticks the rest, whatever was
        // chosen the last time.
        each->m_select->SetQuietly(each->m_quality <= static_cast<int32_t>(Item_Quality::Green));
    }
    Object().SetActive(true);
}

void QualityChoice::OnAgree() {
    std::set<int32_t> chosen;
    for (const auto& each : m_qualities) {
        if (each->m_select->Value()) chosen.insert(each->m_quality);
    }
    Close();
    if (chosen.empty()) return;
    ItemList all;
    std::vector<BagLot> lots;
    for (const int32_t quality : chosen) {
        ItemList items = Helpers::playerData().m_items->GetPackageQualityItem(static_cast<Item_Quality>(quality));
        std::erase_if(items, [this](const auto& item) { return !m_mayGo(*item); });
        // Each quality gets a lot of its own, and one without pieces gets none. Two white pieces
        // and no green one make a single lot, while "all" holds both pieces for the warning.
        if (!items.empty()) lots.emplace_back(items);
        all.insert(all.end(), items.begin(), items.end());
    }
    if (all.empty()) return Helpers::Say("行囊里没有这样的装备。");
    // The answer comes later, so lots and action are copied into it. It doesn't depend on what the
    // fields of this part hold by then.
    UIHelper::Ask(m_question + "\n" + Warning(all), [lots, lose = m_lose] { std::ranges::for_each(lots, lose); });
}

std::string QualityChoice::QuestionFor(const ItemList& items) {
    constexpr int32_t kWhite = 40017, kGreen = 40020, kBlue = 40021, kAny = 901055;
    const std::set<int32_t> qualities = QualitiesOf(items);
    const auto has = [&](Item_Quality quality) { return qualities.contains(static_cast<int32_t>(quality)); };
    // The first match decides, so a white and a green piece together get the green question.
    // Violet pieces alone get the general one, and the caution about them comes from Warning.
    const int32_t question = has(Item_Quality::Blue)    ? kBlue
                             : has(Item_Quality::Green) ? kGreen
                             : has(Item_Quality::White) ? kWhite
                                                        : kAny;
    return Helpers::Language(question, Format("{0}件装备", items.size())) + "\n" + Warning(items);
}

std::string QualityChoice::Warning(const ItemList& items) {
    constexpr int32_t kViolet = 750006, kGolden = 750007, kBoth = 750008;
    const std::set<int32_t> qualities = QualitiesOf(items);
    const bool hasViolet = qualities.contains(static_cast<int32_t>(Item_Quality::Violet));
    const bool hasGolden = qualities.contains(static_cast<int32_t>(Item_Quality::Golden));
    // The last of a sorted set is the highest quality. The set must not be empty when that is
    // read, hence the test before it.
    const bool hasBetter = !qualities.empty() && *qualities.rbegin() > static_cast<int32_t>(Item_Quality::Golden);
    const bool hasWork = std::ranges::any_of(items, [](const auto& item) {
        const auto isSet = [](const Stone_Item_Info& hole) { return hole.strone_data_id != 0; };
        return item->iStrongLevel() > 0 || item->Consolidate() > 0 ||
               std::ranges::any_of(item->GetStone_Item_Info(), isSet);
    });
    std::string warning;
    // One sentence on quality is enough: anything above golden outranks the texts for violet and
    // golden.
    if (hasBetter)
        warning = "其中含有比金色更好的物品，请谨慎操作";
    else if (hasViolet || hasGolden)
        warning = Helpers::Language(hasViolet && hasGolden ? kBoth : hasViolet ? kViolet : kGolden);
    // Work on a piece counts apart from its quality, so this can stand alone or as a second line.
    if (hasWork) warning += (warning.empty() ? "" : "\n") + std::string("其中有强化过或镶着宝石的装备");
    return warning;
}
