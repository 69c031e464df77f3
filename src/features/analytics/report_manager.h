#pragma once
#include <memory>

#include "framework/core/singletons.h"

// Passes on to the host's analytics what features raise on the report bus. Without such a service nothing is gathered:
// a desktop reports nothing.
class ReportManager : public SingleInstance<ReportManager> {
public:
    ReportManager();
    ~ReportManager();
    void GAInit(const std::string& application, const std::string& channel);

private:
    class Reports;
    std::unique_ptr<Reports> m_reports;
};
