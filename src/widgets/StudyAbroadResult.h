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
    enum DispMode { Unset, NotMyPlayer, MyPlayer_DevAvailable, MyPlayer_DevUnavailable };
    void Show(const Ref<HttpRequest::SSvLoandealResult>& result, DispMode mode = Unset, bool isStoragePlayer = false);
    void Show(const Ref<HttpRequest::HumanRsrc::SSvLoandealExecResult>& result);
    void SetButton(const String& label, const Callback<>& click);  // after it was shown
    static bool IsEmpty(const Ref<HttpRequest::SSvLoandealResult>& result);

protected:
    ELEMENT(Shared::Ability, mAbility);
    ELEMENT(Shared::PlayStyleBuff[2], mPlayStyleBuffs);
    ELEMENT(Label, mCoverText);
    ELEMENT(Button, mStudyAbroadBtn);

private:
    void Fill(int abilityId, std::initializer_list<PlayStyleBuffData> buffs, const String& cover);
};

}  // namespace Palvo::Scenes::PlayerDetailTop
