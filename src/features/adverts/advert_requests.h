/*
 * Declares the request for the gift, apart from its message types.
 */
#pragma once

namespace AdvertRequests {
void TakeDownloadGift();
}
