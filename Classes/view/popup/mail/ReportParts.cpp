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
#include "engine/draw/Sprite.h"
#include "model/MailInfo.h"
#include "view/popup/world/GoToTile.h"

#include <algorithm>
#include <cmath>

int byScreen(int phone, int pad)
{
    return CCCommonUtils::isIosAndroidPad() ? pad : phone;
}

CCLabelQJ* addReportLabel(Node* parent, const std::string& text, int fontSize, const Point& anchor,
                          const Point& place)
{
    CCLabelQJ* label = CCLabelQJ::create(text, static_cast<float>(fontSize));
    label->setColor(reportTextColor);
    label->setAnchorPoint(anchor);
    label->setPosition(place);
    parent->addChild(label);
    return label;
}

std::string plainLine(const std::string& text, size_t letters)
{
    constexpr size_t longestLetter = 4; // bytes
    std::string line;
    size_t count = 0;
    for (const unsigned char byte : text)
    {
        const bool beginsLetter = (byte & 0xC0) != 0x80;
        if ((beginsLetter && ++count > letters) || line.size() >= letters * longestLetter)
            return line + "...";
        line += byte < ' ' ? ' ' : static_cast<char>(byte);
    }
    return line;
}

std::string plainText(const std::string& text)
{
    constexpr int longest = 2000; // letters
    constexpr int letters = 25;   // of a line
    int count = 0;
    for (size_t at = 0; at < text.size(); ++at)
    {
        const bool beginsLetter = (static_cast<unsigned char>(text[at]) & 0xC0) != 0x80;
        count += text[at] == '\n' ? letters : beginsLetter ? 1 : 0;
        if (count > longest || at > 4 * longest)
            return text.substr(0, at) + "...";
    }
    return text;
}

std::string withoutMarkup(const std::string& text)
{
    return CCCommonUtils::replaceString(text, "[", "[\u200B"); // a space of no width
}

void showName(SystemLabel* label, const std::string& name, int width)
{
    label->setString(plainLine(name).c_str());
    label->setScale(std::min(1.0f, width / std::max(1.0f, label->getContentSize().width)));
}

std::string textWithNames(const std::string& textId, const std::vector<std::string>& names)
{
    // From the end, so that no name is searched.
    std::string text = localText(textId);
    for (size_t at = text.size(); at-- > 0;)
        for (size_t i = 0; i < names.size(); ++i)
            if (const std::string mark = "{" + std::to_string(i) + "}";
                text.compare(at, mark.size(), mark) == 0)
            {
                text.replace(at, mark.size(), names[i]);
                break;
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
    return mail->ckf == 1 ? WorldController::getPointByMapTypeAndIndex(pointId, MapType::serverFight)
                          : WorldController::getPointByIndex(pointId);
}

std::string coordinatesText(const std::string& textId, const Point& tile)
{
    return localText(textId, {std::to_string(std::lround(tile.x)), std::to_string(std::lround(tile.y))});
}

void goToReportTile(int pointId, const Point& tile)
{
    ChatServiceGlintbox::stopReturnToChat();
    goToTileAndOpenIt(pointId, tile);
    PopupViewController::getInstance()->removeAllPopupView();
}
