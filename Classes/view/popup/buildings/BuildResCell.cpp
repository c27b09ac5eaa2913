/*
 * Builds a row with an icon, a name, a value and, for some help types, a button that opens a tip.
 * init sets it all from its arguments; setOtherInfo can later add a text behind the value. The
 * help type given to init decides both whether the button shows and which tip a click opens.
 */
#include "view/popup/buildings/BuildResCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/TipsView.h"

BuildResCell* BuildResCell::create(int resType, const std::string& name, int value, const std::string& icon,
                                   const std::string& valueText, int helpType)
{
    return createWith<BuildResCell>(&BuildResCell::init, resType, name, value, icon, valueText, helpType);
}

bool BuildResCell::init(int resType, const std::string& name, int value, const std::string& icon,
                        const std::string& valueText, int helpType)
{
    CCBLoadFile("ResCell02", this, this);
    m_helpType = helpType;
    m_addLabel->setString("");
    m_picNode->removeAllChildren();
    // A given icon name wins, so resType matters only when icon is empty. Without a sprite the row
    // simply has no picture.
    if (Sprite* sprite =
            CCLoadSprite::createSprite(icon.empty() ? CCCommonUtils::getResourceIconByType(resType) : icon))
    {
        CCCommonUtils::setSpriteMaxSize(sprite, 40, true);
        m_picNode->addChild(sprite);
    }

    m_nameLabel->setString(name);
    // A given text replaces the number: value 1500 with the text "+5%" shows "+5%".
    m_valueLabel->setString(valueText.empty() ? CC_CMDITOA(value) : valueText);
    const float phoneWidth = valueText.empty() ? 200 : 560;
    fitLabelWidth(m_nameLabel, byScreen(phoneWidth, 690));
    offSetMsgX(30);
    m_helpBtn->setVisible(helpType > noHelp);
    m_helpBtn->setEnabled(helpType > noHelp);
    return true;
}

bool BuildResCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg, m_picNode, m_nameLabel, m_valueLabel, m_addLabel, m_helpBtn);
}

ControlHandler BuildResCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onHelpBtnClick", &BuildResCell::onHelpBtnClick);
}

void BuildResCell::setOtherInfo(const std::string& text)
{
    m_addLabel->setString(text);
    // Measured from the value's present place and width, so call it once the value is final. A
    // later offSetMsgX moves the value but not this text.
    m_addLabel->setPositionX(m_valueLabel->getPositionX() + m_valueLabel->getShownSize().width);
}

void BuildResCell::offSetMsgX(int distance)
{
    m_valueLabel->moveBy(static_cast<float>(distance), 0);
}

void BuildResCell::onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Entry 0 only fills the place, so a help type is its own index: type 2 opens text 102110. A
    // type past the last entry, 6, opens nothing.
    static constexpr const char* tips[] = {"", "102111", "102110", "102166", "102165", "102181", "102179"};
    if (m_helpType > noHelp && m_helpType < static_cast<int>(std::size(tips)))
        openPopup(TipsView::create(localText(tips[m_helpType]), 1));
}
