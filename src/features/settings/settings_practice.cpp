/*
 * Lets the practice server answer every c2gs_truble_make with an empty gs2c_truble_make.
 */
#include "proto/notice.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

static const PracticeAnswers s_reports{
    {GameCode::cmd_c2gs_truble_make,
     [](PracticeLink& link, const c2gs_truble_make&) { link.Send(gs2c_truble_make()); }}};
