/*
 * Asks the server to mark mails as read, delete them or hand over their goods.
 */
#pragma once
#include <cstdint>
#include <vector>

namespace MailRequests {
void Read(int64_t mailId);
void Delete(int64_t mailId);
void TakeGoods(const std::vector<int64_t>& mailIds);
}  // namespace MailRequests
