#pragma once
#include "platform/device/http.h"
#include "platform/objects/component.h"

// One web request, on an object of its own that its owner destroys; that also gives the request up.
class HttpWorker : public Component {
public:
    using Action = Callback<void(HttpReply, bool)>;  // the reply, and whether anything came through

    void SetPostInfo(const std::string& url, const Http::Form& fields, Action action);
    void SetGetInfo(const std::string& url, Action action);

    void Started() override;

private:
    void Answered(HttpReply reply);

    std::string m_url;
    Http::Form m_form;
    Action m_action;
    bool m_bPost = false;
};

struct WebRequestResponseData {
    std::string ResponseTxt;
    std::string error;
    int32_t responseCode = 0;
};

struct WebRequestData {
    using Answer = Callback<void(WebRequestResponseData)>;
    std::string Uri;
    Answer OnFinishOK;    // status 200
    Answer OnError;       // nothing came through
    Answer OnFinishFail;  // any other status
};

namespace WebRequestMgr {
// Exactly one of the three is called, in a later frame, unless the owner is gone by then.
void WebRequestGet(const Tracked* owner, WebRequestData data);
}  // namespace WebRequestMgr
