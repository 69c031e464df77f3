/*
 * Sends the map server the player's claim to the download gift.
 */
#include "features/adverts/advert_requests.h"
#include "net/servers.h"
#include "proto/notice.pb.h"

void AdvertRequests::TakeDownloadGift() { MapServer::instance().Send(ProtoNetWorkMessage::c2gs_get_download_result()); }
