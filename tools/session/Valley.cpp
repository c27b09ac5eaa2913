/*
 * Goes straight to the dragon valley and takes pictures of it from both sides and from near by.
 * Each look moves the view and draws a frame before its picture.
 */
#include "controller/SceneController.h"
#include "kit/Player.h"
#include "scene/dragon/DragonScene.h"

/** A look round the dragon valley, to which nothing leads in the game. */
class ValleyTour : public Player
{
protected:
    void look(const std::string& name, const Point& place, float scale)
    {
        DragonScene::current()->onMoveToPos(place.x, place.y, 2, 0, scale, true);
        frame();
        picture(name);
    }
};

TEST_F(ValleyTour, OfANewPlayer)
{
    SceneController::getInstance()->gotoScene(SceneController::sceneDragonValley);
    // look() uses the current scene without a check, so it must exist first.
    await([] { return DragonScene::current(); });
    pass(4s);
    picture("valley-start");
    look("valley-far-west", {900, 1000}, 0.6f);
    look("valley-far-east", {2700, 1000}, 0.6f);
    look("valley-near", {1010, 1256}, 1.28f);
}
