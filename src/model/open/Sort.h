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

// The user says how he wants to see a list, such as `builder->mList = SortFilter::Mode::PlayerList`. If he agrees to the changes,
// mCloseCb is called, and the caller makes the list anew by GetSortList.
namespace Palvo::Scenes::SortWindow {

// What mCloseCb is told.
struct CloseBuilder {
    int mSortTerm = 0;       // what the cards should show: the value that sorts them, or for FilterAbility their abilities
    bool mIsHidden = false;  // the user hides what he has achieved from his followers
    String mSearchTxt = "";  // the code by which a private room is searched
};

struct Builder : Overlay<"SortWindow"> {
    SortedList mList = SortFilter::Mode::PlayerList;
    Callback<const CloseBuilder&> mCloseCb;
    // The players of the list. Only their countries, clubs and abilities are offered; without players, all countries and clubs.
    Array<Ref<HttpRequest::SSvPlayerDetail>> mPlayerList;
    Ref<ClManagerData> mAssistantData;                                               // the assistant whose pupils can be chosen
    bool mIsRorizirodi = false;                                                      // the list has players made from photos
    Array<Ref<HttpRequest::Grow::SSvPlayerSkillFilterWork>> inheritance_skill_list;  // the skills that can be chosen
    bool mIsHidden = false;  // whether followers see what the user has achieved
};

}  // namespace Palvo::Scenes::SortWindow
