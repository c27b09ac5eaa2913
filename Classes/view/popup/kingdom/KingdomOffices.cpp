/*
 * Reads the "office" table into OfficeInfo objects, writes holders into them from the server's
 * entries, and draws what the kingdom's screens share: portraits, effect lines and columns of
 * tiles. Nothing is kept here between calls; the state is in the OfficeInfo objects, so a change
 * of holder shows only once a screen draws the office again.
 */
#include "view/popup/kingdom/KingdomOffices.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/TiledGround.h"

#include <algorithm>
#include <cmath>

Offices readOffices()
{
    Offices offices;
    for (ValueDict* row : rowsOf("office"))
    {
        offices.emplace_back(OfficeInfo::create());
        offices.back()->parse(row);
    }
    return offices;
}

OfficeInfo* findOffice(const Offices& offices, int id)
{
    const auto found =
        std::ranges::find_if(offices, [id](const OfficeInfo* office) { return office->id == id; });
    return found == offices.end() ? nullptr : found->getObject();
}

void takeHolder(OfficeInfo& office, const ValueDict* entry)
{
    // The holder's alliance and appointTime stay as they were; a screen that shows them sets them
    // itself.
    office.holderUid = entry->getText("uid");
    office.holderName = entry->getText("name");
    office.holderPic = entry->getText("pic");
    office.picVer = entry->getInt("picVer");
    office.chNameFlag = entry->getBool("chNameFlag");
    office.time = entry->getDouble("time");
}

std::function<bool()> isStillHeld(OfficeInfo* office)
{
    // The uid is copied now and compared at each call: once another player holds the office, or
    // nobody does, the answer is false. The captured office keeps the object at hand for as long
    // as the function exists.
    return [office = CCSafeObject<OfficeInfo>(office), holder = office->holderUid]
    { return office->holderUid == holder; };
}

/** In a node of its own: a portrait that comes late must not show when somebody else holds the office. */
void showOfficePicture(const Bound<Node>& holder, const OfficeInfo& office, int uploadedSize)
{
    holder->removeAllChildren();
    Node* frame = Node::create();
    holder->addChild(frame);
    Sprite* picture =
        CCLoadSprite::createSprite(office.holderUid.empty() ? office.icon + ".png" : office.getPlayerIcon());
    frame->addChild(CCCommonUtils::setSpriteMaxSize(picture, 75, false));
    if (uploadedSize > 0 && CCCommonUtils::isUseCustomPic(office.picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            frame, CCCommonUtils::getCustomPicUrl(office.holderUid, office.picVer), 1,
            static_cast<float>(uploadedSize), true, {0, 0});
}

void showOfficeEffect(const OfficeInfo& office, size_t number, const Bound<CCLabelQJ>& text,
                      const Bound<Node>& row)
{
    constexpr size_t lines = 3;
    const size_t count = std::min(office.tips.size(), office.params.size());
    const bool isShown = number < count && count <= lines;
    text->setColor(office.isServant ? Color3B{255, 38, 0} : Color3B{165, 249, 0});
    row->setVisible(isShown);
    if (isShown)
        text->setString(localText(office.tips[number], {office.params[number]}));
}

void stackTiles(Node* holder, const char* frame, float from, float to, const Point& anchor, float widening)
{
    const TiledGround tiles{.frame = frame, .bottom = from, .anchor = anchor, .scaleX = widening};
    holder->addChild(tiles.upTo(to));
}

void addWall(Node* holder, float from, const Point& anchor)
{
    // The sprite made from it below is only measured, never added to a node.
    const char* tile = "technology_09.png";
    // Tiles that hang from their places reach the screen's edge with one more.
    const float hanging = anchor.y * CCLoadSprite::createSprite(tile)->getContentSize().height;
    // With an anchor y of 1 the column is one tile height longer than the screen; with 0 it ends
    // at the screen's height.
    stackTiles(holder, tile, from, std::trunc(Director::shared()->getWinSize().height + hanging), anchor,
               screenZoom());
}
