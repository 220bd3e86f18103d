#pragma once

#include "model/ReplyModel.h"

namespace Palvo::HttpRequest {
struct SSvTeamEditUniform;
namespace Common {
struct SSvHomeTown;
struct SSvRegion;
}  // namespace Common
namespace TeamEdit {
struct TeamEditTopResponse;
}
}  // namespace Palvo::HttpRequest

namespace Palvo {

class UniformSetting;

// A club's name, emblem, kits and home town while they are chosen. The server gets them when the screen sends them.
class ClubEditModel : public ReplyModel<HttpRequest::TeamEdit::TeamEditTopResponse> {
public:
    using Kit = Ref<HttpRequest::SSvTeamEditUniform>;

    explicit ClubEditModel(const Ref<wire::Record>& reply);  // also takes the reply of the tutorial
    void SetResponse(const Ref<wire::Record>& reply);        // takes any reply that changes the club

    void SetTeamName(const String& name);
    void SetEmblemId(int id);
    void SetUniformHome(const Kit& kit);  // replaces the kit that a set has brought
    void SetUniformAway(const Kit& kit);
    void SetHomeTownRegion(int regionId);

    Ref<UniformSetting> uniHomeSetting, uniAwaySetting;  // the kits as they are worn
    Ref<HttpRequest::Common::SSvHomeTown> homeTown;
    Ref<HttpRequest::Common::SSvRegion> region;

private:
    void OnResponse() override;
    void Refresh();
};

}  // namespace Palvo
