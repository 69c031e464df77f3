#pragma once
#include "config/attributes.h"
#include "framework/core/singletons.h"

struct Wing_viewDef;

enum class WingViewState : int32_t { NotOwn, Own, Dress };

// A look that the player's wing can take.
struct WingView {
    const Wing_viewDef* viewDef;
    WingViewState state = WingViewState::NotOwn;
    bool HasOwn() const { return state != WingViewState::NotOwn; }
};

// The looks of the player's career: each that he owns strengthens him, one at most is worn.
class WingViewManager : public SingleInstance<WingViewManager> {
public:
    WingViewManager();
    const std::vector<WingView>& AllViewList() const { return m_all; }  // his own first
    AttributeValues Sum() const;                                        // of those that he owns

    void SetViewInfo(int32_t dressed, const std::vector<int32_t>& owned);
    enum Change : int32_t { kGained = 1, kDressed, kTakenOff };
    void UpdateViewInfo(int32_t change, int32_t id);

private:
    WingView* Find(int32_t id);
    void Sort();

    std::vector<WingView> m_all;
};

namespace WingRequests {
enum Kind : int32_t { kOnce = 1, kUntilItRises };
void Train(Kind kind);  // or offers what is missing
void AskViews();
void Wear(int32_t view);
void TakeOff();
}  // namespace WingRequests
