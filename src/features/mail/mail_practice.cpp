/*
 * Plays the server's part for mails, so the client can run against a practice world. Each role
 * owns a box that is filled at its first welcome and sent as a whole at every welcome. Requests to
 * read, delete or empty a mail change the box and are answered with the messages that the client's
 * handlers expect. Other features add mails through SendPracticeMail, which stores them before it
 * sends them.
 */
#include "features/mail/mail_practice.h"

#include "items/items_practice.h"
#include "proto/chat.pb.h"
#include "proto/mail.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// A letter box for each role.
namespace {
constexpr int32_t kPotion = 50020001, kScroll = 40000005;

// Lives with the role, so the box outlasts a single link. isNew holds until the first welcome has
// filled it.
struct PracticeMails {
    std::vector<mail_info> all;
    bool isNew = true;
};

int64_t Seconds() { return PracticeServer::Now() / 1000; }

mail_info& Put(PracticeLink& link, const PracticeMail& mail) {
    // The mail is built in place inside the vector. The returned reference is good until the next
    // Put or erase, which may move the mails.
    mail_info& info = link.role->Of<PracticeMails>().all.emplace_back();
    info.set_id(link.server.NewId());
    info.set_title(mail.title);
    info.set_type(1);
    info.set_content(mail.content);
    info.set_send_name(mail.from);
    info.set_receive_name(link.role->name);
    info.set_read_state(0);
    info.set_send_time(Seconds());
    // Both times count from now; a caller that wants an older mail changes the send time
    // afterwards.
    info.set_expire_time(Seconds() + mail.lasts);
    for (const auto& [id, number] : mail.items) {
        mail_item& item = *info.add_items();
        item.set_item_data_id(id);
        item.set_num(number);
        item.set_bind(0);
    }
    return info;
}

void FillBox(PracticeLink& link) {
    Put(link, {"一路平安",
               "出了青岚镇，路就不再平了。\n包里是两瓶药，路上省着喝。\n\n有空回来看看。",
               "白阿婆",
               {{kPotion, 2}}});
    // Other roles start with the one letter above.
    if (!link.role->isRich) return;
    // The mail with its age in seconds and whether it has been read, which Put can't express.
    struct Old {
        PracticeMail mail;
        int64_t sent;
        bool isRead;
    };
    const Old old[] = {
        {{"维护补偿",
          "今晨的维护比预告的久了一刻钟，请收下这些补偿。",
          "系统",
          {{kPotion, 20}, {kScroll, 5}, {40000001, 10}, {40000004, 3}, {40000034, 6}, {70000021, 1}},
          5 * 3600},
         600,
         false},
        {{"听雪楼的来信",
          "本周六晚攻打赤枫岭首领，七点半在镇口集合，缺两位道士。\n带足药水，谁都不许迟到。",
          "听雨眠",
          {},
          3 * 86400},
         7200,
         true},
        {{"拍卖行：您的流金粉已售出",
          "成交价 240 金币，扣除手续费后的所得随信附上。",
          "拍卖行",
          {{40000034, 1}},
          40 * 60},
         90000,
         true},
    };
    for (const Old& each : old) {
        mail_info& info = Put(link, each.mail);
        // Moves just the send time back. The auction's mail was sent 90000 seconds ago, 25 hours,
        // and still has its 40 minutes to live from now.
        info.set_send_time(Seconds() - each.sent);
        info.set_read_state(each.isRead);
    }
}

void Welcome(PracticeLink& link) {
    auto& mails = link.role->Of<PracticeMails>();
    // Clears the mark while reading it, so a later welcome sends what is left instead of filling
    // the box again.
    if (std::exchange(mails.isNew, false)) FillBox(link);
    gs2c_all_mails list;
    for (const mail_info& each : mails.all) *list.add_mails() = each;
    link.Send(list);
}

std::vector<mail_info>::iterator Find(PracticeLink& link, int64_t id) {
    return std::ranges::find(link.role->Of<PracticeMails>().all, id, &mail_info::id);
}

void Operate(PracticeLink& link, const c2gs_mail_op& request) {
    constexpr int32_t kDelete = 2;
    // A link may ask before it has a role, and then there is no box to look into.
    if (!link.role) return;
    auto& all = link.role->Of<PracticeMails>().all;
    const auto mail = Find(link, request.mail_id());
    // An unknown id gets no reply at all.
    if (mail == all.end()) return;
    if (request.op_type() == kDelete) {
        all.erase(mail);
    } else {
        // Whatever isn't a deletion counts as reading.
        mail->set_read_state(1);
    }
    // Built from the request, since the iterator is no longer valid after the erase above.
    gs2c_mail_op reply;
    reply.set_op_type(request.op_type());
    reply.set_mail_id(request.mail_id());
    link.Send(reply);
}

// What finds no room in the bag stays in the letter box.
void GiveGoods(PracticeLink& link, const c2gs_get_mail_items& request) {
    if (!link.role) return;
    bool isFull = false;
    for (const int64_t id : request.mail_ids()) {
        const auto mail = Find(link, id);
        // Gone already, or named twice in the request: the first round removed it and the second
        // passes over it.
        if (mail == link.role->Of<PracticeMails>().all.end()) continue;
        const auto needsCell = [&](const mail_item& item) {
            return NeedsCell(*link.role, item.item_data_id(), item.num(), item.bind());
        };
        // A mail is given whole or not at all. With three items of which one needs no cell of its
        // own, two free cells will do. Counted anew for each mail, as the one before may have
        // filled some.
        if (FreeCells(*link.role) < std::ranges::count_if(mail->items(), needsCell)) {
            isFull = true;
            continue;
        }
        for (const mail_item& item : mail->items()) GiveItem(link, item.item_data_id(), item.num(), item.bind());
        // Comes after the goods are given, because that loop still reads the items from this mail.
        link.role->Of<PracticeMails>().all.erase(mail);
        gs2c_get_mail_items reply;
        reply.set_mail_id(id);
        link.Send(reply);
    }
    // One notice for the whole request, after the replies for the mails that did fit.
    if (!isFull) return;
    gs2c_chat_system notice;
    notice.set_display_type(1);
    notice.add_args()->set_common_str("背包放不下了，其余的还在信箱里");
    link.Send(notice);
}

const PracticeWelcome kWelcome{31, Welcome};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_mail_op, Operate},
    {GameCode::cmd_c2gs_get_mail_items, GiveGoods},
};
}  // namespace

void SendPracticeMail(PracticeLink& link, const PracticeMail& mail) {
    // Put stores the mail first and the message carries a copy with the same id, so later requests
    // for it find it in the box.
    gs2c_mail_info message;
    *message.mutable_mail() = Put(link, mail);
    link.Send(message);
}
