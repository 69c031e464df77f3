#pragma once
#include <cstdint>
#include <string>
#include <vector>

enum class Activity_Type : int32_t;

// Who has dealt how much damage on a trial's map: there are two such trials.
class TrialRanking {
public:
    struct Damage {
        int64_t player = 0;
        std::string name;
        int32_t damage = 0;
    };
    static TrialRanking& Of(Activity_Type trial);

    std::vector<Damage> Sorted() const;  // the highest first; of equal ones whoever came first
    // Both tell who shows it.
    void Init(std::vector<Damage> all);
    void Update(const Damage& entry);

private:
    std::vector<Damage> m_all;
};
