#pragma once

// What a window asks the server for when it opens, and again by itself while it is open: once a lost link is back, with
// which the answer may have gone, and at midnight, when what may be done each day begins anew.
//     static const WindowInquiry s{"UIArena", &ArenaRequests::Open};
struct WindowInquiry {
    using Ask = void (*)();
    WindowInquiry(const char* window, Ask ask);
};
