/*
 * Checks that a waiting sign put on a button before its view first enters is still there
 * afterwards, but is gone once the view has left the scene and returned.
 */
#include "view/shapes/WaitSign.h"
#include "Ext/CCSafeObject.h"
#include "engine/control/Button.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"

using WaitSignTest = Game;

TEST_F(WaitSignTest, AViewThatWasCoveredComesBackWithoutIt)
{
    const CCSafeObject<Node> view = Node::create();
    view->addChild(Button::create());
    WaitSign sign;
    sign.showOn(view->getChildren()[0]); // before the view's first entrance
    scene()->addChild(view);
    pass(1s);
    EXPECT_TRUE(sign.isShown());

    scene()->removeChild(view, false); // here the notification passes
    scene()->addChild(view);
    pass(100ms);
    EXPECT_FALSE(sign.isShown());
}
