/*
 * Builds a cover of the window's size: a turning mark with the kingdom's picture on it, and below
 * them a text line and the kingdom's name on a plate. The factory hands the id to the initialiser,
 * which gives up before it adds anything if the id is unknown. The mark's turn and the timer that
 * removes the cover share one duration of 2 seconds, so both end together.
 */
#include "scene/world/ChangeServerCover.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberedName.h"
#include "controller/LocalController.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ServerListInfo.h"
#include "scene/world/KingdomMaps.h"
#include "view/shapes/Sheets.h"

ChangeServerCover* ChangeServerCover::create(int kingdomId)
{
    return createWith<ChangeServerCover>(&ChangeServerCover::init, kingdomId);
}

bool ChangeServerCover::init(int kingdomId)
{
    constexpr float duration = 2;
    constexpr Size plateSize(320, 90);
    const ServerListInfo* kingdom = findKingdom(kingdomId);
    if (!kingdom)
        return false;
    useSheets(this, {10});
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);

    const Point centre(window.width / 2, window.height / 2 + 100);
    Sprite* mark = addSpriteAt(this, "loading_revolve.png", centre);
    mark->runAction(RotateTo::create(duration, 200));
    addSpriteAt(this, numberedName("server_%d.png", kingdom->pictureNumber), centre);

    // The middle of the mark's lower edge. Plates and text hang from this point, so they follow
    // the mark if its picture changes size.
    const Point below = centre - Point(0, mark->getContentSize().height / 2);
    for (int i = 0; i < 2; ++i) // one alone lets too much of the map through
    {
        NineSprite* plate = CCLoadSprite::createScale9Sprite("UI_world_Resources.png");
        plate->setInsets({.left = 44, .top = 44, .right = 47, .bottom = 47});
        plate->setPreferredSize(plateSize);
        // Half of 90 less 8 puts the plate's position 37 below the mark's edge, so a plate placed
        // by its middle overlaps the mark by 8.
        plate->setPosition(below - Point(0, plateSize.height / 2 - 8));
        addChild(plate);
    }

    // The depth counts downwards from the mark's lower edge, so a greater one is lower on the
    // screen.
    const auto addLine = [&](const std::string& text, float size, const Color3B& colour, float depth)
    {
        CCLabelQJ* label = CCLabelQJ::create(text, size);
        label->setColor(colour);
        label->setPosition(below - Point(0, depth));
        addChild(label);
    };
    addLine(localText("108756"), 30, {206, 155, 74}, 15);
    addLine(kingdom->name, 32, {231, 226, 183}, 55);
    scheduleOnce(&ChangeServerCover::onTimeOut, duration);
    return true;
}

void ChangeServerCover::onTimeOut(float /*seconds*/)
{
    removeFromParent();
}
