/*
 * Asks the host how far its own download has come and raises each usable answer as a DownloadRate
 * event.
 */
#include "features/updates/resource_download.h"

#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "platform/device/host.h"

static const HostListener s_host{"ResourceDownloadMgr", [](const std::string& notice, const std::string& text) {
                                     if (notice == "OnDownloadProportion")
                                         ResourceDownloadMgr::OnDownloadProportion(text);
                                 }};

void ResourceDownloadMgr::GetDownloadProportion() {
    constexpr int32_t kWhole = 100;
    // Without a host nothing is left to fetch, so 100 is raised at once.
    if (!Host::HasServices()) return Raise(UIEventEnum::DownloadRate, kWhole);
    // The host is asked once; exchange lets later calls pass without another request.
    if (std::exchange(CanReCall, false)) Host::Call("download", "GetDownloadProportion");
}

// 0 is told once all is there, so what can't be read must not count as that.
void ResourceDownloadMgr::OnDownloadProportion(const std::string& percent) {
    const auto value = ReadInt(percent);
    // Unreadable or negative text raises no event; 0 passes.
    if (!value || *value < 0)
        return DebugHelper::LogError(DebugTypeEnum::ResourseLog, "OnDownloadProportion ERROR = [" + percent + "].");
    Raise(UIEventEnum::DownloadRate, *value);
}
