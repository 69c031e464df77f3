#pragma once
#include <set>

#include "features/forge/forge_page.h"
#include "net/pending_requests.h"

class Cost;
class Price;

// One of the values that were rolled for a piece. A locked one stays as it is.
class BaptizeAttribute : public Component {
public:
    void SetData(const std::string& attribute, const std::string& value);
    void SetLock(bool isLocked);
    bool Max() const;  // it can't become better

    Ref<Label> mAttribute, mAttributeValue;
    Ref<Sprite> mLock;
};

// Rolls the values of a piece anew.
class EquipBaptizeLeft : public ForgePage {
public:
    void Created() override;
    void ToggleLock(SceneObject* line);
    void UseCoinBtnCallBack();
    void ShowRules();

    std::vector<Ref<BaptizeAttribute>> mOldAttribute;
    Ref<Cost> mUseItem;
    Ref<Price> mLockNum;
    Ref<SceneObject> m_price, m_plain;  // what it takes, or that this piece can't be rolled
    Ref<SceneObject> m_rollBtn;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void EquipBaptizeResult(std::vector<Properity> lines, int64_t id, int32_t bind);
    void ShowLocks();
    void Baptize();

    int64_t m_shown = 0;         // the locks are this piece's
    std::set<int32_t> m_locked;  // lines, from 0
    int32_t m_results = 0;
    PendingRequests<int64_t> m_asked;
};
