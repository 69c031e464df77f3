#pragma once
#include "platform/device/host.h"

// Stands in for a phone's host: keeps each call with its arguments, and answers as one would whose player agrees to
// everything.
class RecordedHost : public HostServices {
public:
    ~RecordedHost() override;
    struct Entry {
        std::string service, operation;
        Arguments arguments;
        std::string Value(const std::string& name) const;
    };
    std::string Call(const std::string& service, const std::string& operation, const Arguments& arguments) override;

    int32_t Count(const std::string& operation) const;
    const Entry* Last(const std::string& operation) const;  // null when it was never called

    void LogIn(const char* notice = "onLoginSuccess") const;  // or onSwitchAccountSuccess

    std::vector<Entry> calls;
    std::string user = "123";  // who logs in
    int32_t refusals = 0;      // log-ins that he breaks off first
    int32_t downloaded = 57;   // percent of the full resources; once asked for, it goes on by itself
};
