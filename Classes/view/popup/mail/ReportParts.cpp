/*
 * Holds the small parts that report views share: labels and paper grounds, portraits, the slowed
 * pull at a list's end, the shortening of long texts, and the way from a report to its tile. These
 * are free functions without state of their own. Nodes they create are added to the parent passed
 * in, except for createPortrait, whose caller must add the sprite.
 */
#include "view/popup/mail/ReportParts.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/text/Unicode.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/ListView.h"

#include <algorithm>
#include <cmath>

CCLabelQJ* addReportLabel(Node* parent, const std::string& text, int fontSize, const Point& anchor,
                          const Point& place, const Color3B& color)
{
    CCLabelQJ* label = CCLabelQJ::create(text, static_cast<float>(fontSize));
    label->setColor(color);
    label->setAnchorPoint(anchor);
    label->setPosition(place);
    parent->addChild(label);
    return label;
}

NineSprite* addPaper(Node* parent, const Size& size, const Point& middle)
{
    NineSprite* paper = CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png");
    paper->setContentSize(size);
    paper->setPosition(middle);
    parent->addChild(paper);
    return paper;
}

void pullSlowly(ListView* list, const Touch* touch)
{
    if (!list->isDragging() || list->pastEnd() <= 0)
        return;
    // A list shorter than its frame rests at a positive offset, so the pull is measured from
    // there. Beyond the end the list follows at a fifth of the finger's way: 100 up moves it by
    // 20.
    const float end = std::max(list->minContainerOffset().y, 0.f);
    list->setContentOffset({0, end + (touch->getLocation().y - touch->getStartLocation().y) / 5});
}

std::string plainText(const std::string& text)
{
    constexpr int longest = 2000; // letters
    constexpr int letters = 25;   // of a line
    int count = 0;
    for (size_t at = 0; at < text.size(); ++at)
    {
        // A line break costs as much as a full line, and bytes inside a character cost nothing. So
        // 80 breaks make 2000 and still fit, while the 81st is cut off with all that follows.
        count += text[at] == '\n' ? letters : beginsCharacter(text[at]) ? 1 : 0;
        // In UTF-8, 2000 characters take at most 8000 bytes, so the second limit matters only for
        // text whose bytes begin too few characters.
        if (count > longest || at > 4 * longest)
            return text.substr(0, at) + "...";
    }
    return text;
}

Size fillWindow(Node* panel, Node* ground)
{
    const Size window = Director::shared()->getWinSize();
    panel->setContentSize(window);
    ground->setContentSize(window);
    CCCommonUtils::setComPanelBack(ground, 0);
    CCCommonUtils::setFourNailsToBack(ground);
    return window;
}

Sprite* createPortrait(const std::string& pic)
{
    return CCLoadSprite::createSprite(plainLine(portraitOrDefault(pic)) + ".png");
}

void addCustomPortrait(Node* holder, const std::string& uid, int picVer, float size)
{
    // Without a custom picture the holder stays as it is, so a portrait already in it remains.
    if (!CCCommonUtils::isUseCustomPic(picVer))
        return;
    // The loader keeps the node that it fills, so it must not be that node's child.
    Node* place = Node::create();
    ZVHeadImgNode* loader = ZVHeadImgNode::create();
    holder->addChild(place);
    holder->addChild(loader);
    loader->initHeadImgUrl2(place, CCCommonUtils::getCustomPicUrl(uid, picVer), 1, size, true);
}

Point reportTile(const MailInfo* mail, int pointId)
{
    // The same index is resolved on the serverFight map when ckf is 1, and on the ordinary one
    // otherwise.
    return mail->ckf == 1 ? WorldController::getPointByMapTypeAndIndex(pointId, MapType::serverFight)
                          : WorldController::getPointByIndex(pointId);
}

std::string coordinatesText(const std::string& textId, const Point& tile)
{
    // Rounded, not cut: 511.6 reads as 512.
    return localText(textId, {std::to_string(std::lround(tile.x)), std::to_string(std::lround(tile.y))});
}

void goToReportTile(int pointId, const Point& tile)
{
    ChatServiceGlintbox::stopReturnToChat();
    goToTileAndOpenIt(pointId, tile);
    // Closes the report that asked as well, so this comes last and callers should do nothing with
    // their view afterwards.
    PopupViewController::getInstance()->removeAllPopupView();
}
