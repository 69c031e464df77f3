/*
 * Connects the titles with the server. Requests for the list and for wearing a title go out here,
 * and three messages come in: the whole list, a new title and one that has expired. The last two
 * carry only an id, so they ask for the whole list again. A new title also goes through TellOf,
 * which queues it for the window.
 */
#include "features/achievements/achievement_manager.h"
#include "features/activity_lobby/invitations.h"
#include "features/titles/title_data.h"
#include "features/titles/title_panel.h"
#include "framework/time/time_task.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/title.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

// Chapters ask for titles.
static void AskAnew() {
    UTitleData::RequestTitles();
    AchievementManager::RequestAchievementInfo();
}

// A fight is ended first, so that no task waits meanwhile. Whoever looks at his titles hears of it when he leaves them.
static void TellOf(int32_t title) {
    constexpr float kAgain = 1;
    const Ref<UITitle> window = UIManager::instance().GetUI<UITitle>();
    const bool isOpen = window && window->IsShow();
    if (!isOpen && Invitations::IsFighting()) {
        // Tries again every second until the fight is over or the window is open. The id is copied
        // into the task, which outlives this call.
        TimeTaskManager::instance().AddTask([=] { TellOf(title); }, kAgain);
        return;
    }
    // With the window open the title is only queued, and UITitle::Leave shows it later.
    UTitleData::instance().newTitles.push_back(title);
    if (!isOpen) UIManager::instance().OpenUI<UITitle>()->ShowType(2);
}

static const Processers s_titles{{GameCode::cmd_gs2c_open_title,
                                  [](const gs2c_open_title& message) {
                                      UTitleData::Titles titles;
                                      for (const title_infos& title : message.title_list())
                                          titles[title.id()] = {title.value(), title.state()};
                                      // Replaces the old list as a whole, so a title that the
                                      // server no longer names is gone.
                                      UTitleData::instance().InitHaveTitle(std::move(titles));
                                  }},
                                 {GameCode::cmd_gs2c_get_title,
                                  [](const gs2c_get_title& message) {
                                      AskAnew();
                                      TellOf(message.title_id());
                                  }},
                                 {GameCode::cmd_gs2c_title_expired, [](const gs2c_title_expired& message) {
                                      AskAnew();
                                      UTitleData::ShowExpiredTips(message.title_id());
                                  }}};

// One may have come or run out while the link was lost.
static const WhenLinkIsBack s_back{&AskAnew};

// Nothing changes yet when this returns. The answer is the whole list, which goes to InitHaveTitle
// above, and that tells the open page.
void UTitleData::RequestTitles() { MapServer::instance().Send(c2gs_open_title()); }

void UTitleData::Wear(int32_t id) {
    c2gs_change_title request;
    request.set_title_id(id);
    MapServer::instance().Send(request);
}
