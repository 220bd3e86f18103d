// Masks, outlines, pagers and particles, side by side.
#include "tools/Screens.h"

#include "engine/space/Camera.h"
#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "ui/Buttons.h"
#include "ui/Pagers.h"
#include "ui/TableView.h"
#include "ui/TextRow.h"
#include "ui/TextScroll.h"
#include "ui/TextWithIcon.h"
#include "ui/art/Affectors.h"
#include "ui/art/Effects.h"
#include "ui/art/Vlog.h"
#include "widgets/Cells.h"

namespace {

using namespace engine::kit;
using namespace RORUR::Ui;
using namespace RORUR::Art;
using DaskExtensions::DaskVlogExt;

// White, and clear towards its edge: it fades in the outer third.
Ref<engine::Texture> softDisc() {
    // The disc touches the borders of a 64 by 64 picture, whose corners stay clear. The colour is
    // white throughout and only the alpha varies, so that whoever uses the texture can tint it or
    // take its alpha as a mask.
    constexpr int kSize = 64;
    std::vector<uint8_t> pixels;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            // The distance from the middle to the centre of the pixel, as a share of the radius: 0
            // in the middle and 1 at the edge. The added .5 aims at the pixel's centre, which
            // keeps the disc symmetrical.
            float away = Vec2{float(x) + .5f - kSize / 2, float(y) + .5f - kSize / 2}.length() / (kSize / 2);
            // At half the radius (1 - .5) * 3 is 1.5, which is cut to full cover. At five sixths
            // it is .5, so about 127. In the corners it is below 0, which has to be cut before the
            // cast, as a float out of range has no defined value as a byte.
            pixels.insert(pixels.end(), {255, 255, 255, uint8_t(255 * std::clamp((1 - away) * 3, 0.f, 1.f))});
        }
    return engine::Texture::fromPixels(kSize, kSize, pixels.data());
}

Ref<engine::Texture> fourColors() {
    constexpr uint8_t kPixels[] = {230, 60, 60, 255, 60, 200, 90, 255, 60, 110, 230, 255, 250, 200, 40, 255};
    return engine::Texture::fromPixels(2, 2, kPixels);
}

// A coloured plate with a word on it.
Node& tileIn(Node& parent, const char* word, Color color = kAccent) {
    // The label becomes a child of the tile, not a part of it. writeNumber() relies on that when
    // it looks for a label among the children.
    Node& tile = stretched(parent, "Tile");
    paint(tile, color, {.radius = kRound});
    Node& label = write(tile, "Word", text(24, kWhite, kCenter, kBold));
    label.Fill();
    label.GetComponent<Label>()->SetText(word);
    return tile;
}

// The search includes inactive nodes, so it also works on a tile that is switched off. Indexes
// begin at 0 but are shown from 1: index 0 reads "1".
void writeNumber(Node& tile, int index) {
    tile.GetComponentInChildren<Label>(Node::kWithInactive)->SetText(Format::text("{0}", index + 1));
}

struct Table : TableViewController {
    int count() const override { return 1000; }
    // Three heights take turns, 36, 60 and 84, so that rows of unequal size get tried. Row 4 has
    // the remainder 1 and is 60 high. The result depends on the index alone, so a row has the same
    // height whenever it is asked for.
    float CellSizeAtIndex(int index) const override { return 36 + 24 * float(index % 3); }
    void UpdateContent(Node& cell, int index) override { writeNumber(cell, index); }
};

// The particles of its node, seen from the front.
struct FlatParticles : engine::Visual {
    // Needs a Particles component on the same node, which isn't checked here. sparks() adds both.
    // At this scale a length of .6 comes to 36 pixels.
    void Draw(engine::DrawList& list) const override {
        constexpr const Material* kNoMaterial = nullptr;
        constexpr float kPixelsPerMetre = 60;
        node().GetComponent<Particles>()->stream.drawFlat(list, kNoMaterial, kPixelsPerMetre);
    }
};

// Sparks that are moved by an Affector, which is returned.
template <class Affector>
Affector& sparks(Node& place) {
    Node* node = Node::Create("Sparks", &place);
    pin(*node, {.5f, .5f}, {1, 1});
    // At 120 sparks a second that live for 2 seconds, about 240 are there at a time. Show() gives
    // the same number to the sphere as its maxParticles. Both ends of life and size are equal, so
    // that the sparks differ by what the affector does and not by chance.
    node->AddComponent<Particles>()->stream.emission = {.rate = 120,
        .loops = true,
        .follows = true,
        .life = {2, 2},
        .scatter = .5f,
        .size = {.08f, .08f},
        .colors = {kGold, kWhite, kAccent}};
    node->AddComponent<FlatParticles>();
    return *node->AddComponent<Affector>();
}

struct EffectsView : Component {
    ELEMENT(Label, mTitleTxt, say("Effects"));
    ELEMENT(Palvo::Base::UI::TextScroll, mMarqueeTxt);
    ELEMENT(TextWithIcon, mIconTxt);
    // Each takes a fifth of the width, so the fifteen places make three rows of five. Place gives
    // the index into them.
    ELEMENT(Image[15], mPlaces, span(.2f), tall(140));
    ELEMENT(ScrollRect, mTable, tall(200));
    ELEMENT(playstyle_list_item, mSkill);
    ELEMENT(DeckData, mDeck);
    // The number of dots is also the number of pages in both pagers, see ShowPagers().
    ELEMENT(ImageToggle[3], mDots, span(.1f));
    ELEMENT(ButtonTextMulti, mNextBtn);

    // What each of mPlaces shows.
    enum Place {
        // The values are used as indexes, so they have to start at 0 and leave no gap. The fifteen
        // names match the length of mPlaces, which must grow along with them.
        Mask,
        Polygon,
        Gradient,
        Grey,
        Additive,
        Flag,
        PagesAcross,
        PagesDown,
        Bouncing,
        InGrid,
        InSphere,
        LinesInSpace,
        DotsInRow,
        DotsAside,
        GreyPicture,
    };

    // Gives a place its dark ground, and returns it.
    Node& place(int index) {
        // Some callers ask for the same place twice, such as for the two tiles of Additive. That
        // does no harm, as the second call sets the same shape and colour and returns the same
        // node.
        mPlaces[index]->SetShape({.radius = kRound, .fill = kNight});
        mPlaces[index]->SetColor(kWhite);  // no tint
        return *mPlaces[index].node();
    }

    // To be called once for a view. It creates nodes and adds handlers to mNextBtn, so a second
    // call would double both.
    void Show() {
        mMarqueeTxt->Set("A line that is too long for its place runs through it, waits a moment, and runs again.");
        ShowIcons();
        ShowMeshEffects();
        ShowRows();
        ShowPagers();

        sparks<Particle::BounceInSphere>(place(Bouncing)).bounceRadius = .6f;
        sparks<Particle::PlaceToGrid>(place(InGrid));
        sparks<Particle::PlaceToSphere>(place(InSphere)).maxParticles = 240;

        // This camera takes no picture. It only says how lines in space are seen.
        Node* eye = Node::Create("Eye", &node());
        auto* camera = eye->AddComponent<Camera>();
        camera->target = engine::Texture::target(64, 64);  // so that it sees as far to each side as up and down
        camera->SetEnabled(false);
        DaskVlogExt::Show(*camera, place(LinesInSpace));
        // Until this is set, OnFrame() draws nothing. It comes last, when the camera is set up and
        // has been handed to DaskVlogExt.
        mEye = eye;

        constexpr bool kIsLocked = true;
        mSkill->SetSkillText("A locked skill", kIsLocked);
        mSkill->SetLevelText("Lv.1", kIsLocked);
        constexpr int kFirstDeck = 1;
        mDeck->SetTextData(kFirstDeck, "A player");
    }

    void ShowIcons() {
        auto disc = New<Sprite>();
        disc->name = "disc";
        disc->texture = softDisc();
        // The list belongs to TextManager and not to this view, so this replaces the icons for
        // whoever uses it. Both it and onCreateImage are set before the text that needs them.
        TextManager::iconArray = {RORUR::Ui::Icon{disc}};
        TextManager::onCreateImage = bind(this, [](TextWithIcon&, RawImage& image) { image.SetColor(kAccent); });
        // The first tag names the sprite made above, so its name has to stay "disc". The second
        // names an icon that isn't in iconArray.
        TextManager::SetTextRaw(*mIconTxt, "A picture [cus icon=disc] and a glyph [cus icon=icon_coin] in a line");
    }

    void ShowMeshEffects() {
        tileIn(place(Mask), "Mask").AddComponent<AlphaMask>()->SetTexture(softDisc());

        auto* polygon = stretched(place(Polygon), "Polygon").AddComponent<PolygonalImage2D>();
        // The corners of a pentagon around the origin, listed in turn along its edge. In another
        // order the sides would cross.
        polygon->points = {Vec2{0, 60}, Vec2{60, 15}, Vec2{38, -55}, Vec2{-38, -55}, Vec2{-60, 15}};
        polygon->SetColor(kGold);
        polygon->node().AddComponent<XguiOutline>()->effect = {kWhite, {3, 3}};

        tileIn(place(Gradient), "Gradient").AddComponent<GradationText>();
        tileIn(place(Grey), "Grey").AddComponent<GUI::MaterialChanger>();

        // The same picture twice, in colour and grey.
        for (float at : {.3f, .7f}) {
            auto* picture = pin(box(place(GreyPicture)), {at, .5f}, {44, 100}).AddComponent<RawImage>();
            picture->SetTexture(fourColors());
            // Only the right picture, at .7, is changed. The left one at .3 keeps its colours for
            // comparison.
            if (at > .5f) picture->node().AddComponent<GUI::MaterialChanger>();
        }

        // Over a red tile, to show that the colours of both are added up.
        tileIn(place(Additive), "", kBad);
        tileIn(place(Additive), "Additive").AddComponent<RUZoro3::AEVertexColorPremultiply>()->blendingAdd = true;

        // Border and flag are two boxes side by side in one place, not one inside the other. The
        // underlay sits on the border and is told which node is the flag and how wide the rim
        // shall be.
        Node& border = plate(box(place(Flag)), kWhite, 0);
        Node& flag = plate(box(place(Flag)), kBad, 0);
        pin(border, {.5f, .5f}, {1, 1});  // the underlay gives it its real size
        pin(flag, {.5f, .5f}, {100, 66});
        auto* underlay = border.AddComponent<UIFlagUnderlay>();
        underlay->m_flag = &flag;
        underlay->m_width = 8;
    }

    // Words with a dot on each side: lined up from the left, and kept in the middle.
    void ShowRows() {
        for (Place where : {DotsInRow, DotsAside}) {
            Node& words = pin(write(place(where), "Words", text(24, kWhite, kCenter, kBold)), {.5f, .5f}, {120, 40});
            words.GetComponent<Label>()->SetText(where == DotsInRow ? "Row" : "Middle");

            Node* dots[] = {&plate(box(words), kGold, 8), &plate(box(words), kAccent, 8)};
            // Both dots start on top of each other in the middle of the words. The component added
            // below is what moves them apart.
            for (Node* dot : dots) pin(*dot, {.5f, .5f}, {16, 16});
            if (where == DotsAside) {
                auto* sides = words.AddComponent<TextReplace>();
                sides->LeftObj = dots[0];
                sides->RightObj = dots[1];
                continue;
            }

            auto* row = words.AddComponent<TextAligment>();
            row->HorizontalAligment = TextAligment::Left;
            // The order of this list counts: the word first, then the gold dot, then the accent
            // one.
            row->AlignObjects = {words.GetComponent<Label>(), dots[0]->GetComponent<Image>(), dots[1]->GetComponent<Image>()};
        }
    }

    void ShowPagers() {
        // One blank tile serves as the pattern for both pagers and the table. It is switched off
        // so that it doesn't show up in the view itself.
        Node& pattern = tileIn(node(), "");
        pattern.SetActive(false);

        for (Place where : {PagesAcross, PagesDown}) {
            auto* pager = place(where).AddComponent<PageView>();
            pager->direction = where == PagesAcross ? PageView::Direction::Horizontal : PageView::Direction::Vertical;
            pager->onChange = bind(this, [this](int page, Node& view) {
                writeNumber(view, page);
                // Both pagers write to the same dots, so these show the page of whichever pager
                // changed last. Pages count from 0 here, like the dots.
                for (int dot = 0; dot < mDots.size(); ++dot) mDots[dot]->SetToggle(dot == page);
            });
            // onChange is already in place at this point, so a page that is reported during the
            // setup isn't missed.
            pager->Setup(mDots.size(), pattern);
            // Added with += so that one click turns both pagers. A plain assignment would keep
            // only the second. The pointer is captured by value, as the variable is gone after
            // each round of the loop.
            mNextBtn->onClick += bind(pager, [pager] {
                constexpr bool kForward = true;
                pager->Play(kForward);
            });
        }
        mNextBtn->SetText("Next", "or flick a page");

        auto* table = mTable.node()->AddComponent<Table>();
        table->cellBase = &pattern;
        table->spacing = 4;
        table->UpdateContents();
    }

    void OnFrame() override {
        if (!mEye) return;
        // The middle of the box lies 4 ahead of the eye along the z axis. With half sizes of 1 the
        // box reaches from 3 to 5, and the sphere of radius .8 fits inside with .2 to spare on
        // each side.
        Vec3 ahead = mEye->position() + Vec3(0, 0, 4);
        Vec3 half = {1, 1, 1};
        DaskVlogExt::DrawBound({ahead - half, ahead + half}, kGold);
        DaskVlogExt::DrawWiredSphere(ahead, .8f, kWhite);
    }

    Handle<Node> mEye;
};

}  // namespace

void openEffects() { CreateFromTemplate<EffectsView>("Tools/effects", Look::Page)->Show(); }
