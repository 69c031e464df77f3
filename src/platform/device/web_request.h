#pragma once
#include <cstdint>
#include <memory>
#include <string>

// Fetches what lies at an address, from the disk when that begins with "file:///". Never done inside the call that
// makes it; the fetch ends with the object.
class WebRequest {
public:
    explicit WebRequest(const std::string& address);
    ~WebRequest();

    bool IsDone() const;
    const std::string& Error() const;  // empty = none
    const std::string& Bytes() const;
    int64_t Size() const;  // as announced, 0 before that
    int64_t Received() const;

private:
    struct Fetch;
    std::shared_ptr<Fetch> m_fetch;
};
