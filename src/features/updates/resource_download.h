#pragma once
#include "framework/core/singletons.h"

// How much of the game the host's own download has brought. A desktop's client comes whole.
class ResourceDownloadMgr : public SingleInstance<ResourceDownloadMgr> {
public:
    void GetDownloadProportion();                                  // UIEventEnum::DownloadRate tells it, now and later
    static void OnDownloadProportion(const std::string& percent);  // the host's answer

private:
    bool CanReCall = true;  // the host goes on telling by itself
};
