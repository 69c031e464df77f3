#pragma once
#include <string>
#include <vector>

#include "platform/base/errors.h"

// Keeps the platform's log lines while it lives, in place of printing them. One at a time.
class HeardLog {
public:
    HeardLog() {
        Lines().clear();
        Errors().clear();
        SetLogSink([](LogKind kind, std::string_view text) {
            Lines().emplace_back(text);
            if (kind == LogKind::Error) Errors().emplace_back(text);
        });
    }
    ~HeardLog() { SetLogSink(nullptr); }

    static std::vector<std::string>& Lines() {
        static std::vector<std::string> lines;
        return lines;
    }
    static std::vector<std::string>& Errors() {
        static std::vector<std::string> errors;
        return errors;
    }
};
