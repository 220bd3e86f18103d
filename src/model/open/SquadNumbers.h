#pragma once

#include "model/open/Players.h"

namespace Palvo {
struct UniformNumberEditModel;
}  // namespace Palvo

// Who wears which number: the list of numbers, the choice of a player, and the questions before he gets it.
namespace Palvo::Scenes {

// What these screens hand on to each other.
struct SquadNumberState {
    Ref<UniformNumberEditModel> mModel;                 // without it, the list asks the server
    int mSelectDeckId = 0;                              // counts from 1; 0 is the active deck
    Ref<ListPlace> mScrollSnapShot = New<ListPlace>();  // where the list of numbers was left
    int mNum = 0;                                       // the number for which a player is chosen
};

namespace UniformNumberEditTop {
struct Builder : Page<"UniformNumberEditTop">, SquadNumberState {};
}  // namespace UniformNumberEditTop

namespace UniformNumberEditSelect {
struct Builder : Page<"UniformNumberEditSelect">, SquadNumberState {
    Ref<PlayersPlace> mSnapshot = New<PlayersPlace>();
};
}  // namespace UniformNumberEditSelect

namespace UniformNumberEditConfirm {
struct Builder : Overlay<"UniformNumberEditConfirm">, SquadNumberState {
    Ref<HttpRequest::SSvPlayerDetail> mPlayer;
    bool mIsIntlc = false;  // whether he gets the number in a national team
};
}  // namespace UniformNumberEditConfirm

namespace UniformNumberEditOverwriteConfirm {
struct Builder : Overlay<"UniformNumberEditOverwriteConfirm">, SquadNumberState {
    Ref<HttpRequest::SSvPlayerDetail> mPlayer;
    Callback<> mOnBtnPositiveClick;
};
}  // namespace UniformNumberEditOverwriteConfirm

namespace NationalUniformNumberEditTop {
enum class Route { Normal, Manual };  // Manual leads on to the squad's final confirmation
struct Builder : Page<"NationalUniformNumberEditTop">, SquadNumberState {
    Route mRoute = Route::Normal;
};
}  // namespace NationalUniformNumberEditTop

namespace NationalUniformNumberEditSelect {
struct Builder : Page<"NationalUniformNumberEditSelect">, SquadNumberState {
    Ref<PlayersPlace> mSnapshot = New<PlayersPlace>();
};
}  // namespace NationalUniformNumberEditSelect

}  // namespace Palvo::Scenes
