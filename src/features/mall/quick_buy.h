#pragma once
#include "features/mall/mall_data.h"
#include "ui/ui_panel.h"

class Button;
class CountPicker;
class Label;
class Prop;
class Sprite;

// Buying on the spot what a feature lacks. The mall is asked for the item, and its offer opens the window.
class QuickBuyController : public UIPanelControl {
public:
    static void Request(int32_t itemId, int32_t number);
    static inline int32_t needNum = 0;  // what the window proposes

    void Show() override;
    void SetData(const std::shared_ptr<MallData>& data);

    void MaxBtnCallBack();
    void Buy();
    void ShowNumber();

    Ref<Prop> m_item;
    Ref<Label> m_nameR, m_info, m_total;
    Ref<Sprite> m_priceTypeSprite;
    Ref<CountPicker> m_count;
    Ref<Button> m_buy;

private:
    std::shared_ptr<MallData> m_data;
};

class UIQuickBuy : public UIWindowBase<QuickBuyController> {
public:
    static inline std::shared_ptr<MallData> data;  // on offer
};
