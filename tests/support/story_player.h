#pragma once
#include <functional>
#include <string>
#include <vector>

class PracticeWorld;
struct GuideDef;

// Plays the story as somebody does who takes what he is offered: the first task of the tracker, what people ask of him,
// better equipment, the way back to life. He does what the lessons show, and skips one that he can't do.
class StoryPlayer {
public:
    explicit StoryPlayer(PracticeWorld& world) : m_world(world) {}

    // False once nothing has moved for ten minutes.
    bool PlayUntilDone(int32_t task);
    std::string Standing() const;  // with what he is busy, and which windows are open

    std::function<void()> eachSecond;    // whatever gets in his way
    std::vector<int32_t> done, skipped;  // lessons, by step

private:
    void Act();
    bool Touch(const std::string& control);
    bool Follow(const GuideDef& step);
    std::string Progress() const;

    PracticeWorld& m_world;
    int32_t m_lesson = 0, m_tries = 0;
};
