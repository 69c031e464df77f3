/*
 * Keeps a list of windows with the question each one asks, and puts the question again for those
 * that are shown when the link is back or a new day begins.
 */
#include "ui/window_inquiry.h"

#include "game/session_order.h"
#include "ui/ui_manager.h"

namespace {
std::vector<std::pair<const char*, WindowInquiry::Ask>>& All() {
    // Made on first use, because the inquiries are static objects in other files and may be
    // constructed before anything here.
    static std::vector<std::pair<const char*, WindowInquiry::Ask>> all;
    return all;
}
void AskAgain() {
    for (const auto& [window, ask] : All()) {
        const Ref<IUIPanel> panel = UIManager::instance().GetUI(window);
        if (panel && panel->IsShow()) ask();
    }
}
const WhenLinkIsBack s_back{&AskAgain};
const WhenDayBegins s_newDay{&AskAgain};
}  // namespace

WindowInquiry::WindowInquiry(const char* window, Ask ask) { All().emplace_back(window, ask); }
