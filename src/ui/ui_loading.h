#pragma once
#include "ui/ui_panel.h"

class Label;
class Slider;
class Texture;
class TextureWidget;

// Covers a change of map: a picture, a tip and a bar. Closing destroys it.
class UILoading : public UIPanelBase<> {
public:
    void SetPer(float per);  // 0 to 1
    static void PrepareNext();

    // Shown in place of the built-in ones, where there is one.
    static inline std::shared_ptr<Texture> loadingTexture;

    bool IsIgnoreClose() const override { return true; }
    void Loaded(bool success, SceneObject* layout) override;
    void Show() override;
    void Hide() override;
    void Started() override;
    void Frame() override;

protected:
    std::string ResourceName() const override { return "Loading"; }

private:
    void ShowPicture();
    void TakePicture();

    Ref<Slider> m_slider;
    Ref<TextureWidget> m_tex;
    bool m_isAwaiting = false;  // the picture is still being read
    float m_per = 0;
};
