#pragma once
#include <set>

#include "features/forge/forge_events.h"
#include "features/forge/forge_page.h"
#include "net/pending_requests.h"

class Cost;
class Price;
struct RecastDef;

// A gem hole: its kind, or the gem in it. A locked one stays as it is.
class RecostGemHole : public Component {
public:
    void SetData(const Stone_Item_Info& hole, bool isNew);  // new: just recast
    void SetLock(bool isLocked);
    void ToggleLock();

    Ref<Sprite> m_hole, m_gem, m_lock;
    Ref<Label> m_des;
    Stone_Item_Info m_info;
};

// Gives the gem holes of a piece other kinds. Their gems are taken out first, or the holes locked for money.
class EquipRecostLeft : public ForgePage {
public:
    void Created() override;
    void ToggleLock(int32_t hole);
    void GemDownCallBack(SceneObject* hole);
    void LockHoleCallBack();  // other money for the locks
    void SureBtnCallBack();

    std::vector<Ref<RecostGemHole>> old_attribute;
    Ref<Cost> m_item;
    Ref<Price> m_lockCost;
    Ref<Toggle> m_lockGold;
    Ref<SceneObject> m_price, m_plain, m_recastBtn;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void RefreshNewAttribute(std::vector<RecastProp> holes, int64_t id, int32_t pos);
    void GemIsOut();
    void ShowLocks();
    Currency_Type MoneyType() const;

    int64_t m_shown = 0;                // the locks are this piece's
    std::set<int32_t> m_locked, m_new;  // ids of holes
    int32_t m_results = 0;
    PendingRequests<int64_t> m_asked;
};
