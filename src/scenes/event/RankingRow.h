#pragma once

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "scenes/event/GroupIcon.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::Shared {

void ShowMedal(Image& icon, int place);  // hides the icon for any place but the first three

// A club or a group in the ranking of an event, or the headings above them.
class RankingRow : public Component, public OwnLook {
public:
    struct Entry {
        String rank, name, points;
        String groupImage;  // "" when the team is in no group
        int emblem = -1;    // the number of a club's crest, or of a country's flag if `isFlag`; -1 for none
        bool isFlag = false, isOwn = false;
    };
    // `seeksOwn`: the list begins a little above the user's own row.
    static void ShowAll(const engine::Element<List<RankingRow>>& list, const Array<Entry>& entries, bool seeksOwn);
    void Show(const Entry& entry, int index = 0);
    void SetHeadings(const char* rankKey, const char* nameKey, const char* pointsKey);
    void Dress() override;

protected:
    ELEMENT(Label, mRankTxt);
    ELEMENT(EverybodyPlays::GroupIcon, mGroupIconPi);
    ELEMENT(Emblem, mEmblemPi);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mPointTxt);

private:
    void Setup(const Entry& entry, Color words, Color ground);
};

}  // namespace Palvo::Scenes::Shared
