#pragma once

#include "api/Rorizirodi.h"
#include "model/UniformSetting.h"

namespace engine {
class Texture;
}
namespace Palvo::Base::PhotoVantu {
class Head;
}
namespace Palvo::HttpRequest::Common {
struct SSvRorizirodiEditPartsItem;
}

namespace Palvo {

// The menu of photo players, and the one who is being made or changed. Each screen in which the user makes him passes this
// model to the next one.
class RorizIrodiModel : public Object {
public:
    using Menu = HttpRequest::Rorizirodi::RorizirodiMenuResponse;
    using Prize = Ref<HttpRequest::SSvPrize>;
    using Parts = Array<Ref<HttpRequest::Common::SSvRorizirodiEditPartsItem>>;
    static constexpr int kMaleBody = 1000000, kFemaleBody = 1000003;

    RorizIrodiModel(const Ref<Menu>& menu, bool isBootTitle);
    void UpdateModel(const Menu& menu);  // takes over only the items of the menu
    void SetResponse(const HttpRequest::Rorizirodi::RorizirodiPlayerCreateBeginResponse& reply, int headSkinType);
    void Dispose();  // forgets the face that is being made

    Array<Prize> CheckItems() const;  // the items that the user has
    // Whether photo energy (`photo_en`) is missing. A photo costs a point of it, which comes back by itself.
    bool IsNeedRecoveryPhotoEn() const { return Data->photo_en < Data->photo_en_max; }
    bool IsPlayerMax() const { return Data->cur_player_num >= Data->max_player_num; }
    bool IsCampaign() const { return Data->campaign_end_ts > 0; }

    static Parts HairList(int bodyId);
    static Parts AcceList();
    static Array<int> GetCountryList(const Array<int>& areas);
    static int SkinColorToHeadSkinType(int color) { return color - 1; }
    static int HeadSkinTypeToSkinColor(int type) { return type + 1; }

    const Ref<Menu> Data;
    const bool IsBootTitle;  // whether the user has come from the title screen
    UniformSettingGroup mUniformSettingGroup;
    Prize SelectItem;           // the item that the next photo uses up
    bool mIsDataDirty = false;  // whether something has been bought since the server was asked

    Ref<HttpRequest::SSvPlayerDetail> Player;
    String ReviewComment;
    Ref<Base::PhotoVantu::Head> Head;
    Ref<engine::Texture> IconTex;                 // his picture on his card
    Ref<engine::Texture> GachaTex;                // his picture for his reveal
    Ref<HttpRequest::SSvGameGuide> GuideSummary;  // explains the menu; none once it has been played
    Ref<HttpRequest::SSvGameGuide> GuideSNS;      // explains how to post him on social networks; none once it has been played
};

}  // namespace Palvo
