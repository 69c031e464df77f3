#pragma once
#include "platform/widgets/touch.h"

class Widget;

// What opens on the player's way: until then a padlock covers it, and a touch tells what is missing.
//     <Tab feature="3"/>, <IconButton feature="8"/>
class FeatureLock : public Touchable {
public:
    bool BarsTouches() const override { return m_isLocked; }
    void OnBarredClick() override;

    void Created() override;
    void Enabled() override { Look(); }

    int32_t m_feature = 0;    // a Function_Type
    int32_t m_otherwise = 0;  // another one that opens it too
    Ref<Widget> m_lock, m_icon;

private:
    void Look();
    void LookAtLevel(int32_t) { Look(); }

    bool m_isLocked = false;
};
