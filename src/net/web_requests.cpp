/*
 * Sends web requests and sorts their outcome for the caller. An HttpWorker only stores its request
 * when it is set and sends it in Started, while WebRequestGet sends at once and picks one of three
 * callbacks by error and status.
 */
#include "net/web_requests.h"

#include "framework/core/debug_helper.h"
#include "platform/objects/scene_object.h"

namespace {
void Log(std::string_view text) {
    if (DebugHelper::ShowLog()) DebugHelper::Log(DebugTypeEnum::ResourseLog, text);
}
}  // namespace

void HttpWorker::SetPostInfo(const std::string& url, const Http::Form& fields, Action action) {
    // Must come before m_bPost is set, because SetGetInfo clears it.
    SetGetInfo(url, std::move(action));
    m_form = fields;
    m_bPost = true;
    Log("HttpWorker url is ==========" + url);
    // The values may be accounts, signs and device ids.
    for (const auto& field : fields)
        Log("HttpWorker m_form v.Key is ==========" + field.first + "   v.Value is ===== ***");
}

void HttpWorker::SetGetInfo(const std::string& url, Action action) {
    m_url = url;
    m_action = std::move(action);
    m_bPost = false;
}

void HttpWorker::Started() {
    if (m_url.empty()) {
        m_action({"no address"}, false);
        return Object().Destroy();
    }
    if (m_bPost)
        Http::Post(m_url, m_form, Callback(this, &HttpWorker::Answered));
    else
        Http::Get(m_url, Callback(this, &HttpWorker::Answered));
    Log("m_www start over ");
}

void HttpWorker::Answered(HttpReply reply) { m_action(reply, reply.error.empty()); }

void WebRequestMgr::WebRequestGet(const Tracked* owner, WebRequestData data) {
    // Copied first, as data is moved away in the call below and arguments are evaluated in no
    // fixed order.
    const std::string address = data.Uri;
    Http::Get(address, {owner, [data = std::move(data)](const HttpReply& reply) {
                            // The error is looked at before the status: a reply that broke off may
                            // still carry 200.
                            const auto& answer = !reply.error.empty()  ? data.OnError
                                                 : reply.status == 200 ? data.OnFinishOK
                                                                       : data.OnFinishFail;
                            answer({reply.body, reply.error, reply.status});
                        }});
}
