#pragma once

#include "engine/ui.h"
#include "engine/ui/ListPlace.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::PlayerList {

// The user's coaches as cards, four in a row. The one in charge has a blue frame.
class ManagerList : public Component, public OwnLook {
public:
    using Manager = Ref<ClManagerData>;
    using Headcoaches = Array<Ref<HttpRequest::SSvHeadcoach>>;

    // Without `onLongPress`, a long press on a manager opens his detail.
    void PopulateList(const Array<Manager>& managers, int activeHcId, const Callback<const Manager&>& onTap,
        const Callback<const Manager&>& onLongPress = {});
    void SetHideBonus(bool hides) { mHideBonus = hides; }  // takes the badge with the bonus off the cards that are filled next
    void SetEmptyText(const String& text) { mScrollRect->SetEmptyText(text); }
    void Keep(const Ref<ListPlace>& place);        // shows the list where the user has left it
    Node* CardOf(const Manager& manager) const;    // nullptr while he is out of sight
    void NextDispMode(bool hasAssistant = false);  // with `hasAssistant`, one of the modes shows managers as assistants
    void DispModeSet(ManagerDetailShield::DisplayMode mode);
    void UpdateComboFrame(const Headcoaches& headcoaches);                   // marks those whom `headcoaches` gives a combo
    static int GetComboList(int managerId, const Headcoaches& headcoaches);  // the type of his combo; 0 for none

    // The manager whose menu is open. His card has a golden frame, unless he is in charge.
    const Manager& contextDitem() const { return mLastDitem; }
    void SetContextDitem(const Manager& manager);
    void ResetLastItem() { SetContextDitem(nullptr); }

    void AlphaIn();
    void AlphaOut() { mScrollRect->SetActive(false); }
    void Dress() override;

protected:
    ELEMENT(List<ManagerDetailShield>, mScrollRect, columns(4), text("sort_mgr_not_exist"), icon("user"));

private:
    void Fill(ManagerDetailShield& card, ClManagerData& manager);

    Array<Manager> mManagers;
    Manager mLastDitem;
    int mActiveHcId = 0;
    bool mHideBonus = false;
    ManagerDetailShield::DisplayMode mDispMode = ManagerDetailShield::Face;
    Callback<const Manager&> mOnTap, mToDetail;  // mToDetail: on a long press
};

}  // namespace Palvo::Scenes::PlayerList
