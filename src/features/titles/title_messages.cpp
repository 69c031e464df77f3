#include "features/activities/reward_records.h"
#include "features/titles/title_data.h"
#include "net/processers.h"
#include "proto/title.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_titles{{GameCode::cmd_gs2c_open_title, [](const gs2c_open_title& message) {
                                      UTitleData::Titles titles;
                                      for (const title_infos& title : message.title_list())
                                          titles[title.id()] = {title.value(), title.state()};
                                      UTitleData::instance().SetTitles(std::move(titles));
                                      OwnGoalActivityData::Look(Activity_Type::Title);
                                  }}};
