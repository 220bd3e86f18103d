#pragma once

#include "widgets/Traits.h"

class Button;

namespace Palvo::HttpRequest {
struct SSvLoandealResult;
namespace HumanRsrc {
struct SSvLoandealExecResult;
}
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::PlayerDetailTop {

// What a player has learnt abroad, or why he can't go there.
class StudyAbroadResult : public Component {
public:
    // Whose player is shown, and whether this screen can develop him.
    enum DispMode { Unset, NotMyPlayer, MyPlayer_DevAvailable, MyPlayer_DevUnavailable };
    using Stored = Ref<HttpRequest::SSvLoandealResult>;                // a slot of his, with what he has learnt or nothing
    using Fresh = Ref<HttpRequest::HumanRsrc::SSvLoandealExecResult>;  // what he has just brought home
    struct Argument {
        Stored mLoandealResult;
        Callback<> mBtnStudyAbroadClick = {};  // sends him abroad; an open and empty slot then has a button for it
        String title = {};
        bool mIsFromDevScene = false;
        DispMode mDispMode = Unset;
        bool mIsStoragePlayer = false;
    };
    // In the star challenge, nothing tells why a slot is closed.
    void Show(const Argument& slot, bool isStarChallenge = false);
    // Without a result it shows a closed slot.
    void Show(const Fresh& result, const String& title = {}, bool isStarChallenge = false);

    // These three are for a player who has to give up a result. They show the new one, one that he has, and a closed slot.
    void Show_StudyAbroadResult(const Fresh& result, const String& title, const Callback<>& discard);
    void Show_OverwriteResult(const Stored& result, const String& title, int slotNum, const Callback<int>& discard);
    void Show_OverwriteLockView(const String& title, const Stored& result, bool isStarChallenge = false);

    static bool IsEmpty(const Stored& result);

protected:
    ELEMENT(Label, mStudyAbroadTitleText);
    ELEMENT(Shared::Ability, mAbility);
    ELEMENT(Shared::PlayStyleBuff[2], mPlayStyleBuffs);
    ELEMENT(Label, mCoverText);
    ELEMENT(Button, mStudyAbroadBtn);

private:
    void Fill(const String& title, int abilityId, std::initializer_list<PlayStyleBuffData> buffs);
    void Fill(const String& title, const Stored& result);
    void Cover(const String& title, const String& reason);
    void Offer(const String& label, const Callback<>& click);  // shows the button, or hides it when there is no callback
};

}  // namespace Palvo::Scenes::PlayerDetailTop
