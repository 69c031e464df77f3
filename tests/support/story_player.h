#pragma once
#include <functional>
#include <string>

class PracticeWorld;

// Plays the story as somebody does who takes what he is offered: the first task of the tracker, what people ask of him,
// better equipment, the way back to life. He skips the lessons.
class StoryPlayer {
public:
    explicit StoryPlayer(PracticeWorld& world) : m_world(world) {}

    // False once nothing has moved for ten minutes.
    bool PlayUntilDone(int32_t task);
    std::string Standing() const;  // with what he is busy, and which windows are open

    std::function<void()> eachSecond;  // whatever gets in his way

private:
    void Act();
    bool Touch(const char* control);
    std::string Progress() const;

    PracticeWorld& m_world;
};
