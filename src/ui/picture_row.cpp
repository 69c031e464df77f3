/*
 * Fills a list row from plain texts or from an item, whose cell then also keeps the record.
 */
#include "ui/picture_row.h"

#include "items/item.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"

SCRIPT(PictureRow, (m_cell, m_name, m_note, m_dot), ())

void PictureRow::Set(const std::string& icon, const std::string& name, const std::string& note, bool hasDot) {
    m_cell->m_sprite->SetSprite(icon);
    m_name->SetText(name);
    m_note->SetText(note);
    m_dot->SetActive(hasDot);
}
void PictureRow::Set(const std::shared_ptr<Item>& item, const std::string& note, bool hasDot) {
    m_cell->Set(std::make_shared<PropData>(item));
    // Has to follow the cell's own Set, because both write the same sprite and the item's Icon()
    // is the one to stay.
    Set(item->Icon(), item->ColoredName(), note, hasDot);
}
void PictureRow::SetOff(bool isOff) {
    m_cell->m_sprite->SetGray(isOff);
    m_name->SetColor(Look::Named(isOff ? "mute" : "paper"));
}
