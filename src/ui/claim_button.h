#pragma once
#include "platform/objects/component.h"

class Button;

// The part ClaimButton: takes something that has been earned. Before, it leads to where it is earned, or only tells
// that it isn't yet; afterwards a tick stands in its place.
//     <ClaimButton name="Claim" right="40" y="852"/>      Ref<ClaimButton> m_claim;
class ClaimButton : public Component {
public:
    enum class State : int8_t { Open, Reached, Taken };
    void Show(State state, const std::string& whileOpen, bool leadsOn = true);
    void OnClick() { onClick(); }

    Callback<void()> onClick;  // never when it is taken

    Ref<Button> m_take, m_go;
    Ref<SceneObject> m_taken;
};
