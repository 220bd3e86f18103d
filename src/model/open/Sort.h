#pragma once

#include "model/open/Page.h"
#include "model/sort/SortSetting.h"

namespace Palvo {
class ClManagerData;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Grow {
struct SSvPlayerSkillFilterWork;
}
}  // namespace Palvo::HttpRequest

// The user says how he wants to see a list: `builder->mList = SortFilter::Mode::PlayerList`, and when mCloseCb comes, the list
// is made anew by GetSortList. Who only looks calls nothing.
namespace Palvo::Scenes::SortWindow {

struct CloseBuilder {
    int mSortTerm = 0;       // the one that cards should show; of players FilterAbility while they are chosen by abilities
    bool mIsHidden = false;  // the user hides what he has achieved from his followers
    String mSearchTxt = "";  // the code by which a private room is searched
};

struct Builder : Overlay<"SortWindow"> {
    SortedList mList = SortFilter::Mode::PlayerList;
    Callback<const CloseBuilder&> mCloseCb;
    // Who is in the list of players: their countries, clubs and abilities can be chosen. Without it all countries and clubs.
    Array<Ref<HttpRequest::SSvPlayerDetail>> mPlayerList;
    Ref<ClManagerData> mAssistantData;                                               // the assistant whose pupils can be chosen
    bool mIsRorizirodi = false;                                                      // the list has players made from photos
    Array<Ref<HttpRequest::Grow::SSvPlayerSkillFilterWork>> inheritance_skill_list;  // the skills that can be chosen
    bool mIsHidden = false;  // whether followers see what the user has achieved
};

}  // namespace Palvo::Scenes::SortWindow
