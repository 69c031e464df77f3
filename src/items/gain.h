#pragma once
#include "items/item.h"
#include "platform/objects/component.h"

class Change;
class Label;

// The part Gain: what something is worth, and what the next step would add. Of a change only what changes is shown.
class Gain : public Component {
public:
    void Show(const Item& now, const Item* then);  // of a piece; null: nothing follows
    // Of a piece with other values than its own, those of its stars.
    void Show(const Item& now, const AttributeValues& before, const AttributeValues* after);
    // Of anything else that strengthens: a ring, a bone, a wing. Its power is what the values weigh.
    void Show(const AttributeValues& before, const AttributeValues* after);

    Ref<Label> m_fight, m_more;
    std::vector<Ref<Change>> m_changes;

    void ShowFight(int32_t now, int32_t more);  // where a table says it

private:
    void ShowValues(AttributeValues before, AttributeValues after, bool hasNext);
};
