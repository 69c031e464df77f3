#pragma once
#include <deque>

#include "framework/resources/pool.h"
#include "framework/time/timers.h"
#include "ui/ui_panel.h"

class Label;
class Widget;

// Short notices float over the screen and need no answer. Any code raises them:
//     Helpers::Say(10117);

// The lane of a line (NewMessageWithType): refusals and results in the middle, gains at the left.
enum class mMessageType : int32_t { None, Left };

// A notice in the middle of the screen (NewPopup).
struct Popup {
    std::string content;
    int32_t bg = 0;
};

// The layout of one line or notice.
class UIMessageNodeControl : public MeshControllerBase {
public:
    void SetLable(const std::string& text, bool startsLeft);

    Ref<Label> m_table;
    Ref<Widget> m_band;
};

// How the notices of one lane look and move, in UI units and seconds.
struct FloatingStyle {
    const char* layout;
    Vector3 start;
    Vector3 beside;   // while a window lies there, the newest begins here,
    int32_t onwards;  // and older ones go on to its right (1) or left (-1),
    float room;       // so far; what no longer fits is out of sight
    bool startsLeft;
    float step;  // up, for each newer one
    float rise, fadeIn, fadeOutAt, life;
    float pause;                        // between two that had to wait
    std::optional<Vector3> right = {};  // where they begin instead while only the left half is taken
};

// One notice on its way up; idle ones wait in the pool of their lane.
class UIMessageNode : public GameUnitBase<UIMessageNodeControl> {
public:
    void Begin(const FloatingStyle& style, const std::string& text, const Vector3& place);
    void MoveTo(const Vector3& place);
    float Width() const;
    void Started() override;
    void MeshSetOver() override;

private:
    void ShowText();
    void FadeOut();

    const FloatingStyle* m_style = nullptr;
    std::string m_text;
    Vector3 m_pos;
};

// Notices that push each other up. One after a quiet second comes at once, the others in turn; equal ones that wait are
// added up.
class FloatingLane : public Tracked {
public:
    explicit FloatingLane(const FloatingStyle& style) : m_style(style) {}

    void Add(const std::string& text, UIPanelBase<>& panel);
    void Drain(UIPanelBase<>& panel);

private:
    void Show(const std::string& text, SceneObject& parent);
    void Return(Ref<UIMessageNode> node);
    const IUIPanel* Cover() const;
    std::optional<Vector3> Start() const;  // none while a window lies there
    void Arrange();
    void ArrangeBeside();

    const FloatingStyle& m_style;
    struct Waiting {
        std::string text;
        int64_t count;  // "获得 止血草膏 ×2" ends with it
        bool isCounted;
    };
    static Waiting Read(const std::string& text);

    std::deque<Waiting> m_list;
    TimeCounter m_count;
    std::unique_ptr<GameUnitBasePool<UIMessageNode>> m_pool;
    std::vector<Ref<UIMessageNode>> m_shown;
    bool m_isFull = false;  // the row beside a window
};

// Stays while others close. What is raised while it is hidden is lost.
class FloatingPanel : public UIPanelBase<> {
public:
    bool IsIgnoreClose() const override { return true; }
    void Show() override;
    void Hide() override;
    void LateFrame() override;

protected:
    virtual void ListenNow(bool on) = 0;

private:
    void SetListening(bool on);
    bool m_isListening = false;
};

class UIMessage : public FloatingPanel {
public:
    UIMessage();
    void Show() override;
    void LateFrame() override;

private:
    void ListenNow(bool on) override;
    void AddString(std::string text) { m_center.Add(text, *this); }
    void AddTyped(std::string text, mMessageType type);

    FloatingLane m_center, m_left;
};

class UIPopup : public FloatingPanel {
public:
    UIPopup();
    void LateFrame() override;

private:
    void ListenNow(bool on) override;
    void AddPopup(Popup popup) { m_lane.Add(popup.content, *this); }

    FloatingLane m_lane;
};
