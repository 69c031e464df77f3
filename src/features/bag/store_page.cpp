/*
 * Shows a store page by page, where a thing's key is its place and a place without a thing leaves
 * its cell empty. Turn works on the copy that Show took. Fill hands onTouch to the cells, so it
 * must be set before Show.
 */
#include "features/bag/store_page.h"

#include "features/item_card/goods_tips.h"
#include "platform/widgets/label.h"

SCRIPT(StoreCell, (), ())
SCRIPT(StorePage, (m_cells, m_page, m_count, m_none), (PageBefore, PageAfter))

void StoreCell::ButtonOnClick() {
    if (!CurrentItem()) return;
    if (onTouch)
        onTouch(CurrentItem());
    else
        characterWHouseItem::ButtonOnClick();
}

// Rounds up over the room or the highest occupied place, whichever reaches further: with forty
// cells, room 200 gives 5 pages and a thing at place 200 a sixth. The + 1 leaves one page even for
// an empty store without room.
int32_t StorePage::Pages() const {
    const auto cells = static_cast<int32_t>(m_cells.size());
    const int32_t last =
        m_things.empty() ? 0
                         : std::ranges::max_element(m_things, {}, [](const auto& each) { return each.first; })->first;
    return (std::max(m_room, last + 1) + cells - 1) / cells;
}

void StorePage::Show(const ItemManager::Container& things, int32_t room, ShowGoodTipsType type) {
    m_things = things;
    m_room = room;
    m_type = type;
    m_first = std::min(m_first, Pages() - 1);
    Fill();
}
void StorePage::Turn(int32_t pages) {
    m_first = std::clamp(m_first + pages, 0, Pages() - 1);
    Fill();
}
void StorePage::Fill() {
    int32_t place = m_first * static_cast<int32_t>(m_cells.size());
    for (const Ref<StoreCell>& cell : m_cells) {
        const auto found = m_things.find(place++);
        cell->onTouch = onTouch;
        if (found == m_things.end())
            cell->RemoveData();
        else
            cell->SetData(found->second, m_type);
    }
    m_page->SetText(Format("{0}/{1}", m_first + 1, Pages()));
    m_count->SetText(Format("{0}/{1}", m_things.size(), m_room));
    m_none->SetActive(m_things.empty());
}
