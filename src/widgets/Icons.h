#pragma once

#include "engine/Array.h"
#include "widgets/Icon.h"

namespace Palvo::HttpRequest::Common {
struct SSvHeadcoachTactics;
}

// How a player plays, and how well he has mastered it.
class PlayStyleIcon : public Palvo::Common::UI::Icon {
public:
    void UpdateContents(int playStyleId, int playStyleMasterLv);
    void SetLevelActive(bool shown) { SetCaptionActive(shown); }
};

// The tactics of a team or head coach. Of several it shows one after the other.
class TacticIcon : public Palvo::Common::UI::Icon {
public:
    using Tactics = Palvo::HttpRequest::Common::SSvHeadcoachTactics;
    enum Type : int { None = 0, Balance = 10001, CenterAttack, Posession, SideAttack, Counter };

    void UpdateIcon(int type, const String& label = {});
    void UpdateIcon(const Ref<Tactics>& tactics, bool showsGrade = true);
    // Begins with the one at `start`. Without any, the icon is hidden.
    void UpdateIcon(const Array<Ref<Tactics>>& all, int start = 0);
    bool isTypeNone() const { return mType == None; }
    void OnFrame() override;

private:
    int mType = None, mIndex = 0;
    double mNext = 0;  // when the next of several tactics is shown
    Array<Ref<Tactics>> mAll;
};

// A piece of equipment of the stadium or clubhouse.
class EquipmentIcon : public Palvo::Common::UI::Icon {
public:
    void UpdateContents(const String& picture, const String& caption, bool combo = false);  // `combo` adds the mark of a combo
    void Draw(engine::DrawList& list) const override;

private:
    bool mCombo = false;
};

// A choice in the club editor: a colour or a picture.
class EditIcon : public Palvo::Common::UI::Icon {
public:
    void UpdateContents(Color color, const String& text = {});
    void UpdateContents(const String& picture, const String& text = {});
};

// An event for the fans. SetCursor marks a chosen one. The icon is dim if it isn't `interactable`, and takes taps only if it is
// `touchable`, too.
class FanServiceIcon : public Palvo::Common::UI::Icon {
public:
    void UpdateContents(int fanServiceId, bool interactable = true, bool touchable = true);
};

// The frame of a rarity, to be ticked in the wear filter.
class WearFrame : public Palvo::Common::UI::Icon {
public:
    static String pictureOf(int rarity);
    void SetIcon(int rarity);
    void SetCheck(bool checked) { mChecked = checked; }
    void Draw(engine::DrawList& list) const override;

private:
    bool mChecked = false;
};
