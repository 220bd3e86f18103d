#pragma once

#include "model/open/Page.h"

namespace Palvo {
class ClubEditModel;
}

// The club's name, emblem and kits.
namespace Palvo::Scenes {

struct WithClubEditModel {
    Ref<ClubEditModel> mModel;
};

namespace ClubEditTop {
struct Builder : Page<"ClubEditTop"> {
    Ref<ClubEditModel> mModel;  // what the user finds again when he comes back; without it the server is asked
};
}  // namespace ClubEditTop

namespace ClubEditEmblem {
struct Builder : Page<"ClubEditEmblem">, WithClubEditModel {};
}  // namespace ClubEditEmblem

namespace UniformEdit {
struct Builder : Page<"UniformEdit">, WithClubEditModel {};
}  // namespace UniformEdit

namespace UniformParts {
enum class HomeAway { Home, Away };
struct Builder : Page<"UniformParts">, WithClubEditModel {
    HomeAway mHomeAway = HomeAway::Home;
};
}  // namespace UniformParts

namespace ClubEditUniformSet {
struct Builder : Page<"ClubEditUniformSet">, WithClubEditModel {};
}  // namespace ClubEditUniformSet

}  // namespace Palvo::Scenes
