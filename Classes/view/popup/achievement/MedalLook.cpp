/*
 * Draws the parts of a medal that several views share: its picture, its stars and its glow. The
 * functions keep no state and work on nodes that the caller owns.
 */
#include "view/popup/achievement/MedalLook.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AchievementController.h"
#include "controller/ParticleController.h"
#include "engine/draw/Sprite.h"

std::string medalFrame(const std::string& frame)
{
    return CCLoadSprite::getSF(frame) ? frame : "medal_1.png";
}

void showMedalStars(Node* starNode, Node* manyNode, CCLabelQJ* manyLabel, int level)
{
    // Level 5 still fits and lights all five stars; level 7 hides them and shows "X7" instead. The
    // stars are set either way, and a tag without a sprite is passed over.
    const bool isBeyondStars = level > medalStars;
    manyNode->setVisible(isBeyondStars);
    starNode->setVisible(!isBeyondStars);
    manyLabel->setString("X" + std::to_string(level));
    for (int i = 0; i < medalStars; ++i)
        if (auto* star = dynamic_cast<Sprite*>(starNode->getChildByTag(i)))
            star->setDisplayFrame(
                CCLoadSprite::loadResource(i < level ? "icon_xingxing01.png" : "icon_xingxing02.png"));
}

void addMedalParticles(Node* holder, const std::string& medalId, float scale, const Point& position)
{
    std::map<int, std::vector<float>> colours;
    AchievementController::getInstance()->getMedalIconColor(medalId, colours);
    for (const int system : {1, 2})
    {
        SelfParticle* glow =
            ParticleController::createParticle(CCCommonUtils::format("Achievement_%d", system));
        if (!glow)
            continue;
        glow->setAnchorPoint({0.5f, 0.5f});
        // Eight numbers make up one system's colours: the first four are red, green, blue and
        // alpha at the start, the last four the same at the end. For a system that is not in the
        // map, the lookup adds an empty list, which fails the size test.
        glow->setPosition(position);
        // Another player's medal may be unknown here; it keeps the file's colours.
        if (const std::vector<float>& colour = colours[system]; colour.size() >= 8)
        {
            glow->setStartColor({colour[0], colour[1], colour[2], colour[3]});
            glow->setEndColor({colour[4], colour[5], colour[6], colour[7]});
        }
        glow->setScale(scale);
        holder->addChild(glow);
    }
}
