#pragma once
#include <cstdint>
#include <string>
#include <vector>

class PracticeLink;

// A mail to the role, for other features' answers; items come by id and number.
struct PracticeMail {
    std::string title, content, from;
    std::vector<std::pair<int32_t, int32_t>> items;
    int64_t lasts = 7 * 86400;  // seconds
};
void SendPracticeMail(PracticeLink& link, const PracticeMail& mail);
