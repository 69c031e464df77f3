#pragma once
#include "platform/device/http.h"
#include "ui/ui_panel.h"

class Texture;
class TextureWidget;
class Toggle;

// Pictures from the advert host, one after the other at each touch. The player may spare himself the rest of the day.
class AdsPanel : public UIPanelControl {
public:
    void Show() override;
    void BKClick();
    void CloseClick();

    Ref<TextureWidget> m_tex;
    Ref<Toggle> m_toggle;

private:
    friend class UIAds;
    void Fetched(HttpReply reply);

    std::vector<std::shared_ptr<Texture>> m_texList;  // in the order of their coming
    std::size_t m_index = 0;
    static std::string s_host;
};

class UIAds : public UIWindowBase<AdsPanel> {
public:
    // Opens it, unless there is no host or the player has seen enough today.
    static void Offer(const std::string& host);
};
