#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/Marks.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/Postit.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}

// The scout's binder: a cover, a page of notes, and the page that tells who the player is.
namespace Palvo::Scenes::PremiumScout {

using Player = Ref<HttpRequest::SSvPlayerDetail>;
inline constexpr int kBinders = 4, kMostNotes = 3;

struct Note {
    String text;
    bool isRare = false;
};
// These choose by chance, weighted by the rarity. Binder 0 is the finest.
int ChooseBinder(int rarity);
int ChooseNoteCount(int rarity);
// Notes that are all different, and fewer than `count` when there is less to say about the player.
Array<Note> ChooseNotes(const HttpRequest::SSvPlayerDetail& player, int count);

// Paper with the club's colours and emblem at its head.
struct BinderPage : Component, OwnLook {
    ELEMENT(Image, mFirstColorImg);
    ELEMENT(Image, mSecondColorImg);
    ELEMENT(Shared::Emblem, mSmallEmblem);
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mHeadTxt, text("premium_scout_report"));
    ELEMENT(Tag, mSpFrameTxt);

    void SetPageHead(const String& spFrameText);  // the club, and the text of a draw that is sure to bring a good player
    void Dress() override;
};

struct NotesPage : BinderPage {
    ELEMENT(Postit[kMostNotes], mPostits);

    void SetPostit(const Array<Note>& notes);
    void Dress() override;
};

struct PlayerPage : BinderPage {
    ELEMENT(Node, mPhotoGo);
    ELEMENT(RawImage, mPlayerFaceImg);
    ELEMENT(Node, mCountryGo);
    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Label, mCountryTxt);
    ELEMENT(Node, mPositionGo);
    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mCommentTxt);
    ELEMENT(Marks, mStar);
    ELEMENT(Tag, mLabel);  // the rarity in words, as a stamp

    static constexpr Vec2 kFaceSize = {330, 390};
    void SetPlayer(const Player& player);  // writes all but his picture and his stars
    void Dress() override;
};

struct Binder : Component, OwnLook {
    // From the lowest sheet to the highest.
    ELEMENT(Image, mBoardImg);
    ELEMENT(PlayerPage, mSecondPage);
    ELEMENT(NotesPage, mFirstPage);
    ELEMENT(Image, mCoverImg);
    ELEMENT(Image, mCoverSignImg);
    ELEMENT(Label, mCoverTxt, text("premium_scout_cover"));

    static constexpr Vec2 kSize = {640, 900};
    void SetVariant(int binder);
    void Dress() override;
};

}  // namespace Palvo::Scenes::PremiumScout
