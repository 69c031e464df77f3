#pragma once
#include "features/updates/resource_offer.h"
#include "game/init_state.h"
#include "platform/device/http.h"

// Fetches a newer package and hands it to the system's installer. Only a whole one: whose it is, the installer checks.
class DowloadNewApk : public InitState {
public:
    explicit DowloadNewApk(std::string url) : m_url(std::move(url)) {}
    void Enter(InitStatesData& data) override;

private:
    void Ask();
    void TellProgress(int64_t done, int64_t all);
    void Finish(HttpReply reply);

    const std::string m_url;
    std::string m_file;
    Ref<UISplash> m_splash;
    int64_t m_TotalBytes = 0;
    std::unique_ptr<Tracked> m_transfer;  // which ends with it
};

// Fetches new resources one after another; what an earlier run has finished is not asked for again. They take their
// places together once all are whole, and the start runs again with them. Otherwise the old ones serve.
class DownloadNewResource : public InitState {
public:
    explicit DownloadNewResource(std::vector<ResourceOffer::File> files) : m_files(std::move(files)) {}
    void Enter(InitStatesData& data) override;
    void Update(InitStatesData& data) override;

private:
    void Push();
    void Fetched(HttpReply reply);
    void Settle(InitStatesData& data);

    const std::vector<ResourceOffer::File> m_files;
    std::size_t m_index = 0;
    bool m_bNext = true, m_isOver = false;
    bool m_isTold = false;  // that the old ones serve
    Ref<UISplash> m_splash;
};
