/*
 * Takes pictures of the city from set places and scales, first as a new player has it, then after
 * fullCity::visit(). Each look moves the view, draws a frame, keeps the picture under its name and
 * prints how many draw calls it took, so the cost of the views can be compared.
 */
#include "kit/FullCity.h"

#include "engine/director/Director.h"
#include "kit/Player.h"
#include "scene/cropscene/ImperialScene.h"

#include <cstdio>

/** A look round the city. */
class CityTour : public Player
{
protected:
    void look(const std::string& name, const Point& place, float scale)
    {
        city()->moveToPosQ(place.x, place.y, 2, 0, scale, true, false);
        // The move needs a frame before the picture and the count, or both would belong to the
        // place before.
        frame();
        picture(name);
        std::printf("%s: %u draw calls\n", name.c_str(), Director::shared()->getDrawCalls());
    }
};

TEST_F(CityTour, OfANewPlayer)
{
    picture("city-new-start");
    look("city-new-far", {2950, 1200}, 0.35f);
    look("city-new-fields", {2950, 400}, 0.7f);
    look("city-new-zones", {1700, 2800}, 0.5f);
}

TEST_F(CityTour, WithEverySlotBuilt)
{
    fullCity::visit();
    pass(4s);
    picture("city-full-start");
    look("city-full-far-west", {0, 0}, 0.35f);
    look("city-full-far-middle", {2130, 1790}, 0.35f);
    look("city-full-far-east", {4264, 3573}, 0.35f);
    look("city-full-south-west", {900, 1000}, 0.5f);
    look("city-full-south-east", {3100, 700}, 0.5f);
    look("city-full-north-west", {1300, 2500}, 0.5f);
    look("city-full-north-east", {3100, 2400}, 0.5f);
    look("city-full-near-castle", {3000, 1300}, 1.28f);
    look("city-full-near-barracks", {2450, 1680}, 1.28f);
    look("city-full-near-fields", {2950, 400}, 1.28f);
}
