/*
 * Fills one row of the history with either a past king or a fight. Creation loads the layout first
 * and then hands over to setData, which can also be called alone to give an existing row a new
 * record. setData shows one of two container nodes, hides the other, and lets showKing or
 * showFight fill the visible one. A fight's row has no fixed height: it follows from the text, and
 * the grounds and the nodes on them are placed by it.
 */
#include "scene/world/FightInfoCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

CCLabelQJTTF* createHistoryMeasure()
{
    // Only the width is given. The height of 0 lets the label grow with its wrapped text, which is
    // what makes its height worth measuring.
    CCLabelQJTTF* label = CCLabelQJTTF::create("", "", byScreen(20, 36), {byScreen(490.f, 882.f), 0},
                                               HorizontalAlignment::left, VerticalAlignment::top);
    label->setAnchorPoint({0, 1});
    return label;
}

FightInfoCell* FightInfoCell::create(FightInfo* record, int index)
{
    return createWith<FightInfoCell>(&FightInfoCell::init, record, index);
}

bool FightInfoCell::init(FightInfo* record, int index)
{
    loadSheets({7});
    loadLayout(this, "FightInfoCellCCB");
    // Must come after loadLayout, because setData uses the bound members at once.
    setData(record, index);
    return true;
}

bool FightInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickBg, m_moveNode, m_icon, m_cellBg, m_timeTxt, m_contentTxt, m_node1, m_node2, m_txt1,
                 m_txt2, m_txt3, m_historyNode, m_kingNode, m_renderBg1, m_renderBg2);
}

void FightInfoCell::setData(FightInfo* record, int index)
{
    // Whatever is not a reign is shown as a fight, and so is a record whose type was left at its
    // default of 0.
    const bool isKing = record->recordType == FightInfo::reign;
    loadSheets({7});
    // A row may have shown another king before; his frame and portrait would otherwise stay below
    // the new ones.
    m_icon->removeAllChildren();
    m_historyNode->setVisible(!isKing);
    m_kingNode->setVisible(isKing);
    if (isKing)
        showKing(*record, index == 0);
    else
        showFight(*record);
}

void FightInfoCell::showKing(const FightInfo& king, bool isFirst)
{
    constexpr Color3B bronze{218, 170, 58};
    m_renderBg1->setVisible(!isFirst);
    m_renderBg2->setVisible(isFirst);
    m_txt1->setColor(isFirst ? Color3B{255, 231, 181} : bronze);
    m_txt2->setColor(isFirst ? Color3B{255, 231, 181} : bronze);
    m_txt3->setColor(isFirst ? Color3B{255, 255, 255} : bronze);
    m_txt1->setString(localText("110132", {std::to_string(king.periodId)}));
    m_txt2->setString(localText("110133", {CCCommonUtils::timeStampToYMD(king.time)}));
    m_txt3->setString(nameWithAlliance(king.abbr, king.name));

    // The stock portrait goes into the frame in either case; a custom one is only asked for
    // afterwards, into the same frame.
    Sprite* portrait = CCLoadSprite::createSprite(portraitOrDefault(king.pic) + ".png");
    portrait->setScale(0.54f);
    Node* frame = Node::create(); // a late portrait must not come to the row's next king
    m_icon->addChild(frame);
    frame->addChild(portrait);
    if (CCCommonUtils::isUseCustomPic(king.picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(frame, CCCommonUtils::getCustomPicUrl(king.uid, king.picVer),
                                                 1, 73, true, {0, 0});
}

void FightInfoCell::showFight(const FightInfo& fight)
{
    constexpr struct
    {
        const char* ground;
        Color3B text;
    } looks[] = {{"Alliance_info_green.png", {0, 255, 0}},
                 {"Alliance_info_Red.png", {255, 0, 0}},
                 {"Alliance_info_blue.png", {255, 255, 255}}};
    // The color is an index into looks, whose order must follow the enum's 0 to 2. A value
    // outside, such as 3 or -1, gets the green look instead of reading past the array.
    const bool isKnown = fight.colorType >= FightInfo::green && fight.colorType <= FightInfo::blue;
    const auto& look = looks[isKnown ? fight.colorType : FightInfo::green];
    m_contentTxt->setString(fight.content);
    m_contentTxt->setColor(look.text);
    m_cellBg->setSpriteFrame(CCLoadSprite::loadResource(look.ground));
    m_timeTxt->setColor({143, 143, 143});
    m_node2->setVisible(true);

    constexpr size_t dateLength = 10;
    const std::string today = CCCommonUtils::timeStampToDHM(serverTime());
    const std::string time = CCCommonUtils::timeStampToDHM(fight.time);
    // Two times that agree in their first ten characters count as the same day, and then the hour
    // alone is enough.
    const bool isToday = today.substr(0, dateLength) == time.substr(0, dateLength);
    m_timeTxt->setString(isToday ? CCCommonUtils::timeStampToHour(fight.time) : time);

    // Needs the text to be set already. A text 80 high at scale 1 gives 86, which puts m_moveNode
    // at 34 and m_node2 at 76; one 40 high would give 46 and is raised to 56, for 4 and 46.
    const float height = std::max(
        56.f, std::trunc(m_contentTxt->getContentSize().height * m_contentTxt->getOriginScaleY() + 6));
    for (const auto& ground : {m_cellBg, m_clickBg})
    {
        ground->setContentSize({534, height});
        // Anchored at the bottom, the grounds grow upwards, so the nodes on them are moved up by
        // the same height.
        ground->setAnchorPoint({0.5f, 0});
    }
    m_moveNode->setPositionY(height - 52);
    m_node2->setPositionY(height - 10);
}
