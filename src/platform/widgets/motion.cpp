/*
 * Keeps a list of owners with their steps and, once a frame, runs each step and drops those that
 * are over.
 */
#include "platform/widgets/motion.h"

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"

namespace {
struct Entry {
    Ref<Component> owner;
    Motion::Step step;
    bool isOver = false;
};
std::vector<Entry>& Entries() {
    static auto* entries = new std::vector<Entry>;
    return *entries;
}

void RunAll() {
    auto& entries = Entries();
    const std::size_t count = entries.size();  // what begins now moves from the next frame on
    for (std::size_t i = 0; i < count; ++i) {
        Component* owner = entries[i].owner;
        // Copied, as a step may call Run, which can move the entries to other memory; hence the
        // index too.
        const Motion::Step step = entries[i].step;
        // Stays false when the owner is gone or the step throws.
        bool goesOn = false;
        if (owner) Guard("motion", [&] { goesOn = step(*owner, Clock::Delta()); });
        entries[i].isOver = !goesOn;
    }
    std::erase_if(entries, [](const Entry& entry) { return entry.isOver; });
}
const FrameHook kHook(FrameMoment::Tween, &RunAll);
}  // namespace

void Motion::Run(Component& owner, Step step) {
    for (const Entry& entry : Entries()) {
        if (entry.step == step && entry.owner == &owner) return;
    }
    Entries().push_back({&owner, step});
}
