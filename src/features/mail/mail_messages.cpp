/*
 * Connects the mail messages of the server with MailManager. Incoming messages are turned into
 * MailItemData or into a change of the stored mails, and some also raise a tip or play a sound.
 * Outgoing requests change nothing here: a mail counts as read or is removed when the reply
 * arrives.
 */
#include "features/friends/social_window.h"
#include "features/mail/mail_manager.h"
#include "features/mail/mail_requests.h"
#include "features/prompts/new_tips_manager.h"
#include "framework/core/ui_events.h"
#include "framework/resources/audio_play_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/mail.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
// These numbers travel in op_type, in the request as well as in its reply, so they have to match
// the server's.
enum Operation : int32_t { kRead = 1, kDelete = 2 };

// A read_state other than 1 counts as unread. Of each item the id and the number are kept.
MailItemData MailOf(const mail_info& info) {
    MailItemData mail{.mailId = info.id(),
                      .title = info.title(),
                      .content = info.content(),
                      .sender = info.send_name(),
                      .sendTime = info.send_time(),
                      .expireTime = info.expire_time(),
                      .m_isOpen = info.read_state() == 1};
    for (const mail_item& item : info.items()) {
        mail.m_attachment.push_back(std::make_shared<PropData>(item.item_data_id(), item.num()));
    }
    return mail;
}

void OnAll(const gs2c_all_mails& message) {
    std::vector<MailItemData> mails;
    for (const mail_info& info : message.mails()) mails.push_back(MailOf(info));
    MailManager::instance().Init(std::move(mails));
    // The manager has been filled by now, so this asks about the new mails; the tip is needed if
    // at least one is unread.
    if (!MailManager::instance().isExistNewMail()) return;
    // The main screen isn't there yet.
    NewTipsManager::instance().AddTipsData({NewTipsType::Tips_Mall, 0, int64_t{0}});
    Raise(UIEventEnum::RefreshShowTips);
}

// Nobody needs to be told who is reading his mails.
void OnNew(const gs2c_mail_info& message) {
    // Without this check a message that lacks its mail would add an empty one with id 0, which the
    // page takes for no choice.
    if (!message.has_mail()) return;
    MailManager::instance().Add(MailOf(message.mail()));
    // Comes after Add, so the open page gets the mail too and just the tip is left out.
    if (UISocial::IsReading(Social_Type::Mail)) return;
    Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_Mall, 1, int64_t{0}));
}

void OnDone(const gs2c_mail_op& reply) {
    // The reply repeats the operation, which tells the two cases apart; another value does
    // nothing.
    if (reply.op_type() == kDelete) MailManager::instance().DeleteMail(reply.mail_id());
    if (reply.op_type() == kRead) MailManager::instance().SetOpenMail(reply.mail_id());
}

void OnTaken(const gs2c_get_mail_items& reply) {
    constexpr int32_t kTaken = 4022;
    // Taking the goods uses up the whole mail, so no separate delete is sent.
    MailManager::instance().DeleteMail(reply.mail_id());
    AudioPlayHelper::PlaySFX(kTaken);
}

const Processers kMails{
    {GameCode::cmd_gs2c_all_mails, OnAll},
    {GameCode::cmd_gs2c_mail_info, OnNew},
    {GameCode::cmd_gs2c_mail_op, OnDone},
    {GameCode::cmd_gs2c_get_mail_items, OnTaken},
};

// Leaves the stored mail as it is; OnDone changes it when the server has answered.
void Ask(Operation operation, int64_t mailId) {
    c2gs_mail_op request;
    request.set_op_type(operation);
    request.set_mail_id(mailId);
    MapServer::instance().Send(request);
}
}  // namespace

void MailRequests::Read(int64_t mailId) { Ask(kRead, mailId); }
void MailRequests::Delete(int64_t mailId) { Ask(kDelete, mailId); }
void MailRequests::TakeGoods(const std::vector<int64_t>& mailIds) {
    c2gs_get_mail_items request;
    for (const int64_t id : mailIds) request.add_mail_ids(id);
    // One request carries all ids, and the code of the expected reply goes with it. The replies
    // name one mail each, so OnTaken may run several times for one press.
    SendOnce(request, {GameCode::cmd_gs2c_get_mail_items});
}
