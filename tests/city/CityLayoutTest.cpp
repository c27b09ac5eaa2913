/*
 * Checks the geometry of a fully built city: walking paths, touches, overlapping lots, drawing
 * order and the camera's view. The fixture visits the city and stops the test unless each slot has
 * a building, because the helpers read buildings without a check. Lots are computed from the live
 * nodes on each call, and one measure of distance serves paths, drill spots and overlaps.
 */
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>

namespace
{
constexpr int firstDrillSlot = 21;
constexpr int wallSlot = 1;
constexpr int lighthouseSlot = 58; // the scenery shows it

/** A slanted square, twice as wide as high. */
struct Lot
{
    Point middle;
    float half;

    /** 0 in the middle, 1 on the rim. */
    float reach(const Point& point) const
    {
        // Height counts double because the lot is half as high as wide. With half = 100, a point
        // 50 to the right and 25 up gives (50 + 50) / 100 = 1, the rim.
        return (std::abs(point.x - middle.x) + 2 * std::abs(point.y - middle.y)) / half;
    }
};
} // namespace

/** Where things stand in a city whose every slot is built. */
class CityLayout : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        fullCity::visit();
        pass(3s);
        for (int slot = 0; slot < ImperialScene::slotCount; ++slot)
            ASSERT_TRUE(building(slot)) << slot;
    }

    static FunBuild* building(int slot) { return city()->getFunBuildById(fullCity::keyAt(slot)); }
    static Lot lot(int slot)
    {
        const float half = static_cast<float>(building(slot)->m_mainNodeW) / 2;
        const bool isYard = fullCity::types[slot] * 1000 == FunBuildController::drillGround;
        // A node 200 wide puts the middle 100 right of and 50 above its parent's position. The rim
        // is then 100 away sideways, or 200 for a drill ground, whose middle stays the same.
        return {building(slot)->getParent()->getPosition() + Point(half, half / 2), isYard ? 2 * half : half};
    }
    /** As near to the middle of the screen as the camera may go. */
    static Point show(const Point& place, float scale)
    {
        city()->moveToPosQ(place.x, place.y, 2, 0, scale, true, false);
        // Converted only after the move, since the camera may stop short and leave the place off
        // the middle.
        return city()->convertToWorldSpace(city()->onGetSceenPt(place.x, place.y));
    }
};

TEST_F(CityLayout, SoldiersWalkFromTheirDoorToTheirDrillGroundAndOverNoOtherLot)
{
    const auto* controller = FunBuildController::getInstance();
    // The pair is copied, so the corner added for key 53 stays out of the controller's own path.
    for (auto [key, path] : controller->m_walkingPaths)
    {
        // Keys 9 to 13, 19 to 23 and so on lead to a drill ground. Key 32 is 23 past 9, so it goes
        // from slot 12 to ground 2, which is slot 23. Other keys are themselves the slot.
        const bool drills = key >= 9 && (key - 9) % 10 < 5;
        const int from = drills ? 9 + (key - 9) % 10 : key;
        const int ground = drills ? (key - 9) / 10 : -1;
        const int to = drills ? firstDrillSlot + ground : from;
        EXPECT_LT(lot(from).reach(path.front()), 1.6f) << "path " << key << " begins far from its slot";
        if (key == 53) // ends at the last corner, from where the soldiers go straight to their places
            path.push_back(controller->m_drillSpots[3 * ground]);
        EXPECT_TRUE(!drills || lot(to).reach(path.back()) < 1) << "path " << key << " misses its ground";
        for (int slot = 0; slot < ImperialScene::slotCount; ++slot)
        {
            // Each stretch is sampled in steps of a fiftieth; 99 merely stands for far away.
            float nearest = 99;
            for (size_t i = 1; i < path.size(); ++i)
                for (float share = 0; share <= 1; share += 0.02f)
                    nearest =
                        std::min(nearest, lot(slot).reach(path[i - 1] + (path[i] - path[i - 1]) * share));
            EXPECT_TRUE(slot == from || slot == to || nearest > 1)
                << "path " << key << " crosses lot " << slot;
        }
    }
    // Three spots in a row share a ground, and the grounds repeat after 15 spots: spot 44 gives 44
    // % 15 / 3 = 4, slot 25.
    for (int spot = 0; spot < 45; ++spot)
        EXPECT_LT(lot(firstDrillSlot + spot % 15 / 3).reach(controller->m_drillSpots[spot]), 1) << spot;
    EXPECT_LT(lot(wallSlot).reach(controller->m_gateLanes.at(0).back()), 0.5f) << "the lanes miss the gate";
}

TEST_F(CityLayout, EverySlotCanBeReachedAndTakesTheTouchOnItsMiddle)
{
    for (const float scale : {0.42f, 1.28f})
    {
        for (int slot = 0; slot < ImperialScene::slotCount; ++slot)
        {
            const Point place = show(lot(slot).middle, scale);
            land({place});
            EXPECT_EQ(city()->getCurTouchBuildId(), slot) << "at scale " << scale;
            slide({place + Point(0, 40)}, 17ms); // a tap would open its ring over the next one
            lift();
        }
    }
}

TEST_F(CityLayout, LotsLieApartAndWhatStandsInFrontIsDrawnLater)
{
    const auto picture = [this](int slot) { return node<Sprite>(building(slot), "m_spr"); };
    const auto order = [&](int slot)
    { return std::pair(picture(slot)->getParent()->getZOrder(), picture(slot)->getZOrder()); };
    for (int front = 0; front < ImperialScene::slotCount; ++front)
    {
        for (int back = 0; back < ImperialScene::slotCount; ++back)
        {
            const auto hasPicture = [](int slot) { return slot != wallSlot && slot != lighthouseSlot; };
            const Lot near = lot(front);
            const Lot far = lot(back);
            if (front == back || !hasPicture(front) || !hasPicture(back) || near.middle.y > far.middle.y)
                continue;
            // Multiplying by half undoes the division in reach. Lots touch when this distance
            // equals the sum of their halves: 150 across and 50 up give 250, just enough for
            // halves of 100 and 150.
            EXPECT_GE(far.reach(near.middle) * far.half, near.half + far.half) << front << " on " << back;

            // The roof of any building that may come to stand there stays within the picture's box.
            const Point roof(near.middle.x, picture(front)->boundingBox().maxY());
            // A roof above the back lot's middle is lowered to it, because the picture passes that
            // height on its way up and is nearest to the middle there.
            const bool covers = far.reach({roof.x, std::min(roof.y, far.middle.y)}) < 1;
            EXPECT_TRUE(!covers || order(front) > order(back)) << back << " is drawn over " << front;
        }
    }
}

TEST_F(CityLayout, TheCameraSeesGroundEverywhereAndAllOfItIsDrawnInFewCalls)
{
    const Rect screen(0, 0, width, height);
    const Lot castle = lot(0);
    for (const float side : {-castle.half, castle.half})
        EXPECT_TRUE(screen.containsPoint(
            city()->convertToWorldSpace(city()->onGetSceenPt(castle.middle.x + side, castle.middle.y))))
            << "the visit does not begin with the whole castle in view";

    pass(4s); // the power of the first soldiers has flown in
    const Node* ground = node(city(), "m_cityGround");
    ASSERT_TRUE(ground);
    for (const float scale : {0.35f, 1.6f})
    {
        for (const Point& place : {Point(0, 0), Point(2100, 1800), Point(3000, 1300), Point(4264, 3573)})
        {
            show(place, scale);
            frame();
            // Two opposite corners inside the upright box mean that the whole screen is covered.
            for (const Point& corner : {Point(0, 0), Point(width, height)})
                EXPECT_TRUE(
                    ground->boundingBox().containsPoint(ground->getParent()->convertToNodeSpace(corner)));
            EXPECT_LE(Director::shared()->getDrawCalls(), 100u) << place.x << " at scale " << scale;
        }
    }
}
