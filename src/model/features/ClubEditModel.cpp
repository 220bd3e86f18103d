/*
 * Holds a club while it is edited. The setters for name, emblem and kits write the choice to Data,
 * rebuild both kit settings from it and then tell the observers; Take() puts replies into Data.
 * The home town stands apart: it is looked up from a region id, and a new choice is neither
 * written to Data nor announced.
 */
#include "model/features/ClubEditModel.h"

#include "api/Club.h"
#include "api/Kit.h"
#include "api/MasterClub.h"
#include "api/TeamEdit.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/UniformSetting.h"

namespace Palvo {

using namespace HttpRequest;

ClubEditModel::ClubEditModel(const Ref<wire::Record>& reply) : ReplyModel(ReplyAs<TeamEdit::TeamEditTopResponse>(reply)) {
    OnResponse();
    SetHomeTownRegion(Data->hometown);
}

void ClubEditModel::SetResponse(const Ref<wire::Record>& reply) {
    auto news = ReplyAs<TeamEdit::TeamEditEmblemSetResponse>(reply);  // what the reply doesn't bring stays empty in it
    if (auto& club = Context::GetClubInfo(); news->club_info_simple && club) {
        club->emblem_id = news->emblem_id;
        Context::SetClubInfoSimple(news->club_info_simple);
    }

    // A reply that brings kits and no set means that the club wears no set. If it names one, `Take` puts that into Data below.
    if (news->uni_home) Data->uniform_set_id = 0;
    Take(*reply, Money::Kept);
}

void ClubEditModel::OnResponse() {
    uniHomeSetting = UniformSetting::Home(Data->uniform_set_id, Data->uni_home);
    uniAwaySetting = UniformSetting::Away(Data->uniform_set_id, Data->uni_away);
}

void ClubEditModel::Refresh() {
    OnResponse();
    NotifyObservers();
}

void ClubEditModel::SetTeamName(const String& name) {
    Data->name = name;
    Refresh();
}

void ClubEditModel::SetEmblemId(int id) {
    Data->emblem_id = id;
    Refresh();
}

void ClubEditModel::SetUniformHome(const Kit& kit) {
    // The set covers both kits, so choosing one of them ends it for the other too.
    Data->uniform_set_id = 0;
    Data->uni_home = kit;
    Refresh();
}

void ClubEditModel::SetUniformAway(const Kit& kit) {
    Data->uniform_set_id = 0;
    Data->uni_away = kit;
    Refresh();
}

void ClubEditModel::SetHomeTownRegion(int regionId) {
    // Cleared first, so an unknown region leaves both null instead of the last choice.
    homeTown = nullptr;
    region = nullptr;
    for (auto& town : BaseData::Category5().HomeTown) {
        auto* found = town->region_list.find([&](auto& one) { return one->id == regionId; });
        if (!found) continue;
        homeTown = town;
        region = *found;
        return;
    }
}

}  // namespace Palvo
