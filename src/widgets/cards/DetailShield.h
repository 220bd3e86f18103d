#pragma once

#include "engine/Callback.h"
#include "engine/Node.h"
#include "engine/ui/Label.h"
#include "engine/ui/Palette.h"
#include "ui/LoadAsync.h"
#include "widgets/cards/CardShader.h"

#include <vector>

namespace Palvo::HttpRequest::Common {
struct SSvIconFrameBase;
}

namespace Palvo::Common::UI {

// Base of the cards that stand for a player, a manager or a wear. A card has units of its own and is scaled to its place.
// A tap does what mOnClick says; a long press shows all about it, unless mOnLongPress is set.
class DetailShield : public engine::Visual {
public:
    static constexpr Vec2 kSize = {180, 240};
    Callback<> mOnClick, mOnLongPress;

    void SetTouchable(bool touchable) { mTouchable = touchable; }  // while it is off, taps reach what lies below the card
    void SetBlockRay(bool blocked) { mBlocked = blocked; }         // dims it, and it takes no taps
    void SetDimmed(bool dimmed) { mDimmed = dimmed; }              // dims it, but it can be tapped
    void SetCursor(bool chosen, Color color = palette::kGold) {
        mChosen = chosen;
        mCursorColor = color;
    }
    void SetNumber(int number) { mNumber = number; }  // the place of the card among the chosen ones, from 1; 0 shows none
    void SetShirt(int number) { mShirt = number; }    // the player's number; 0 shows none
    void SetIsNew(bool isNew) { mIsNew = isNew; }
    void SetBadgeActive(bool shown) { mCanEnhance = shown; }  // marks a card that could be made better
    virtual void ShowDetail() const = 0;

    void OnCreate() override;
    void OnLateFrame() override;
    float alpha() const override;
    void End(engine::DrawList& list) const override;  // draws what lies over all of it
    bool Catches(Vec2 point) const override;
    bool Framed() const override { return true; }
    bool Arranges() const override { return true; }
    void Arrange() override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

protected:
    static constexpr const char* kUsualFrame = "icon_player_list_base4.png";
    virtual Vec2 size() const { return kSize; }                         // in the units of the card
    virtual float middleOfNewSign() const { return size().x / 2 - 2; }  // x of the "NEW" sign on the upper edge

    // Where something lies on the card, and how large its letters are.
    struct Spot {
        const char* name;
        Rect area;
        float letters = 0;
        TextAlign align = TextAlign::MiddleCenter;
    };
    // Parts with lower numbers lie below those with higher ones. Each may get another area whenever the card is filled.
    virtual const Spot& spot(int part) const = 0;

    // Exists while the card is being filled. Parts that are not put there again meanwhile are hidden at its end.
    struct Filling {
        Filling(DetailShield& card, int64_t shownId);  // the id tells whether it shows the same as before
        ~Filling();
        DetailShield& card;
    };
    // Puts a part onto the card, as a component of type T: a Label, a RawImage … It is made when the card first needs it.
    template <class T>
    T& Put(int part) {
        T& made = *place(part).GetOrAddComponent<T>();
        if constexpr (std::is_base_of_v<Label, T>) setStyle(made, part);
        // A picture that the card waits for fades in with the whole card.
        if constexpr (std::is_base_of_v<RawImage, T>) SetFadesAlone(made, !waitsFor(part));
        if constexpr (std::is_base_of_v<Graphic, T>) made.SetCatchesRays(false);
        return made;
    }
    Label& Write(int part, const String& text, Color color = {1, 1, 1, 1});
    void WriteTag(int part, const String& text, Color plate, Color color = {1, 1, 1, 1});
    void WriteScrolling(int part, const String& text);  // runs through its place if it is too long
    void Picture(int part, const String& name);
    // With a plate, the icon stands on a disc of that colour.
    void Sign(int part, const char* icon, Color color, Color plate = {0, 0, 0, 0});
    void Remove(int part);
    static Color NameColor(const Ref<HttpRequest::Common::SSvIconFrameBase>& frame);
    static bool Shines(int rarity);  // six stars do, unless the server says otherwise
    void SetShine(int renderingId);  // while the card is filled: adds the lights that its frame has in the master data

private:
    struct Part {
        int number;
        Handle<Node> node;
        bool isUsed;
    };
    Node& sheet();
    Node& place(int part);  // the part's node, made when it is first needed; shows it at its spot
    void setStyle(Label& label, int part);
    bool waitsFor(int part) const;
    std::vector<Part> mParts;  // sorted by their numbers
    Handle<Node> mSheet;
    Ref<CardShaderPropertySetter> mLights;
    int64_t mShownId = -1;
    int mNumber = 0, mShirt = 0, mRenderingId = 0;
    bool mShines = false, mTouchable = true, mBlocked = false, mDimmed = false, mChosen = false, mIsNew = false,
         mCanEnhance = false;
    bool mWaitsForAll = true;  // whether it is hidden until all its pictures are there, and not only its frame
    Color mCursorColor = palette::kGold;
};

}  // namespace Palvo::Common::UI

using Palvo::Common::UI::DetailShield;
