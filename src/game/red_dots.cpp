#include "game/red_dots.h"

void XRedDotMgr::InitRedDot(std::shared_ptr<XRedDot> redDot) {
    const XRedDotEnum edot = redDot->mEdot;
    if (edot == XRedDotEnum::NONE) return;
    m_DicRedMgr[edot] = std::move(redDot);
    UpdateRedDot(edot);
}

void XRedDotMgr::RemoveRedDot(XRedDotEnum edot) {
    if (const auto redDot = GetRedDot(edot)) {
        m_DicRedMgr.erase(edot);
        redDot->OnDestroy();
    }
}

std::shared_ptr<XRedDot> XRedDotMgr::GetRedDot(XRedDotEnum edot) const {
    const auto found = m_DicRedMgr.find(edot);
    return found == m_DicRedMgr.end() ? nullptr : found->second;
}

std::shared_ptr<XRedDot> XRedDotMgr::Shown(XRedDotEnum edot) {
    auto redDot = GetRedDot(edot);
    if (redDot && !redDot->ShowHideDot.IsAlive()) {  // its widget is gone
        m_DicRedMgr.erase(edot);
        return nullptr;
    }
    return redDot;
}

void XRedDotMgr::UpdateRedDot(XRedDotEnum edot) {
    if (const auto redDot = Shown(edot)) {
        const bool isShown = redDot->CheckDotState();  // may look at other reminders, or remove this one
        redDot->ShowHideDot(isShown);
    }
}

void XRedDotMgr::UpdateRedDot(XRedDotEnum edot, bool IsShow) {
    if (const auto redDot = Shown(edot)) redDot->ShowHideDot(IsShow);
}
