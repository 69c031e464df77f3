#include "features/achievements/achievement_manager.h"
#include "features/titles/title_data.h"
#include "features/titles/title_panel.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/title.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

static const Processers s_titles{{GameCode::cmd_gs2c_open_title,
                                  [](const gs2c_open_title& message) {
                                      UTitleData::Titles titles;
                                      for (const title_infos& title : message.title_list())
                                          titles[title.id()] = {title.value(), title.state()};
                                      UTitleData::instance().InitHaveTitle(std::move(titles));
                                  }},
                                 {GameCode::cmd_gs2c_get_title,
                                  [](const gs2c_get_title& message) {
                                      UTitleData::instance().newTitles.push_back(message.title_id());
                                      UTitleData::RequestTitles();
                                      AchievementManager::RequestAchievementInfo();  // chapters ask for titles
                                      const Ref<UITitle> window = UIManager::instance().GetUI<UITitle>();
                                      if (!window || !window->IsShow())  // else he hears of it when he leaves that
                                          UIManager::instance().OpenUI<UITitle>()->ShowType(2);
                                  }},
                                 {GameCode::cmd_gs2c_title_expired, [](const gs2c_title_expired& message) {
                                      UTitleData::RequestTitles();
                                      AchievementManager::RequestAchievementInfo();
                                      UTitleData::ShowExpiredTips(message.title_id());
                                  }}};

void UTitleData::RequestTitles() { MapServer::instance().Send(c2gs_open_title()); }

void UTitleData::Wear(int32_t id) {
    c2gs_change_title request;
    request.set_title_id(id);
    MapServer::instance().Send(request);
}
