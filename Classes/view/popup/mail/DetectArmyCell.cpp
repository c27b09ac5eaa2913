/*
 * Shows the soldiers of one kind as a row with picture, tier, number and name. Creation notes
 * whether the kind is hidden, loads the layout and then fills it through setData, which works on
 * the nodes that the layout has bound and can be called again with other data.
 */
#include "view/popup/mail/DetectArmyCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"

namespace
{
void showIn(const Bound<Node>& holder, const std::string& frame, int maxSize)
{
    // Emptied first, or a second setData would stack its picture on the old one.
    holder->removeAllChildren();
    holder->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame), maxSize));
}
} // namespace

DetectArmyCell* DetectArmyCell::create(const std::string& armyId, int count, bool isApproximate,
                                       bool hidesKind)
{
    return createWith<DetectArmyCell>(&DetectArmyCell::init, armyId, count, isApproximate, hidesKind);
}

bool DetectArmyCell::init(const std::string& armyId, int count, bool isApproximate, bool hidesKind)
{
    m_hidesKind = hidesKind;
    loadLayout(this, "DetectMailNewView");
    setData(armyId, count, isApproximate);
    return true;
}

bool DetectArmyCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_levelNode, m_headPicNode, m_nunText, m_nameText);
}

int DetectArmyCell::levelOf(const std::string& armyId)
{
    // "107912" gives 12 and, as a trap, 2; "107012" stays 12. Ids of two characters or fewer are
    // read whole.
    const int lastTwo = wholeOf(armyId.c_str() + (armyId.size() > 2 ? armyId.size() - 2 : 0));
    const bool isTrap = armyId.starts_with("1079"); // the levels of each kind fill a ten
    return isTrap ? lastTwo % 10 : lastTwo;
}

std::string DetectArmyCell::getNeutralIcon(int number)
{
    // Ten does not fit the one-digit pattern below and has a picture of its own.
    if (number == 10)
        return "ico107406_small.png";
    return number >= 0 && number < 10 ? CCCommonUtils::format("ico10730%d_small.png", number) : "";
}

void DetectArmyCell::setData(const std::string& armyId, int count, bool isApproximate)
{
    m_nunText->setString(count < 0 ? "" : (isApproximate ? "~" : "") + CC_CMDITOA(count));
    // Levels count from 0 and tiers from 1, so an id ending in 03 asks for Roman_4.png.
    const int tier = levelOf(armyId) + 1;
    showIn(m_headPicNode,
           m_hidesKind ? getNeutralIcon(tier) : CCCommonUtils::getPropById(armyId, "icon") + "_small.png",
           60);
    showIn(m_levelNode, CCCommonUtils::format("Roman_%d.png", tier), 90);
    m_nameText->setString(m_hidesKind ? localText("7100372") : CCCommonUtils::getNameById(armyId));
}
