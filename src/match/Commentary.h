#pragma once

#include "engine/Array.h"
#include "matchcore/BroadCategory.h"
#include "matchcore/Codes.h"

class MatchManager_Core;

// A line of the commentary as people read it.
struct CommentaryLine : Object {
    MTC_TEAM_SIDE team_side = MTC_TEAM_SIDE_INVALID;
    String time, msg;
    BROAD_ICON_TYPE icon_type = BROAD_ICON_TYPE::NONE;
    bool excellent_goal = false;  // a goal that is shown as a highlight
    bool goal = false;            // any other goal
};

// All lines about one phase of the match.
struct CommentaryData : Object {
    String mSectionName;
    Array<Ref<CommentaryLine>> mCommentaries{Array<Ref<CommentaryLine>>(0)};
};

namespace Commentary {

// The lines so far, while the match is on; the newest is the last. Later calls give the same lines and more. Players who tire
// together share a line.
Array<Ref<CommentaryLine>> GetDataList(const MatchManager_Core& match);
// After the match, a page for each phase; none when nothing was said.
Array<Ref<CommentaryData>> GetResultDataList(const MatchManager_Core& match);

}  // namespace Commentary
