/*
 * Shows one tool that can be fed to a dragon and decides on a tap whether feeding is allowed.
 * setData stores the index, dragon and feed type, and updateInfo draws the tool found at that
 * index in the controller's m_feedTools. A tap looks the dragon up afresh, refuses it with a hint
 * if it is marching or full, and may ask first when experience is fed. An accepted tap ends in
 * sureToUseCallback, which posts isFed with the index; the cell itself does not spend the tool.
 */
#include "view/popup/TrainDragon/DragonToolsCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "view/popup/TrainDragon/DragonKind.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/FrameEffect.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
using Dragons = TrainDragonController;
constexpr const char* amountFont = "pve_fnt_boss.fnt";

/** How far a dragon may grow before the castle's next level. */
int levelCap()
{
    // The cap is the number in the id of the first row whose castle is one above the present
    // level. At castle 10, a row for castle 11 with the id "x_15" gives 15.
    const int next = FunBuildController::getInstance()->getMainCityLv() + 1;
    const std::vector<ValueDict*> levels = rowsOf("dragon_lv");
    if (levels.empty())
        return 0;
    for (const ValueDict* row : levels)
    {
        if (row->getInt("castle") != next)
            continue;
        const std::vector<std::string> id = CCCommonUtils::splitString(row->getText("id"), "_");
        if (id.size() > 1)
            return wholeOf(id[1]);
        // A matching row without a number in its id ends the search and leaves the choice to the
        // fixed values below.
        break;
    }
    // Used when no row gave a number: castle 1 gives 2, castle 29 and above gives 60, and anything
    // else 0.
    return next == 2 ? 2 : next > 29 ? 60 : 0;
}
} // namespace

DragonToolsCell* DragonToolsCell::create(int index, const std::string& dragonUuid, int feedType)
{
    return createWith<DragonToolsCell>(
        static_cast<bool (DragonToolsCell::*)(int, const std::string&, int)>(&DragonToolsCell::init), index,
        dragonUuid, feedType);
}

bool DragonToolsCell::init(int index, const std::string& dragonUuid, int feedType)
{
    useSheets(this, {305});
    loadLayout(this, "DragonToolsCell");
    // The fonts can be set only after the layout has bound the labels, and setData then writes
    // into them.
    m_nameLabel->setFntFile(amountFont);
    m_desLabel->setFntFile(amountFont);
    setData(index, dragonUuid, feedType);
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

bool DragonToolsCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_numLabel, m_picNode, m_touchNode, m_desLabel, m_nameLabel, m_picBG, m_effectNode);
}

Node* DragonToolsCell::getTouchNode() const
{
    // Gives the picture's background, not m_touchNode itself, and null while the touch area is not
    // bound.
    return m_touchNode ? m_picBG.getObject() : nullptr;
}

// Data

void DragonToolsCell::setData(int index, const std::string& dragonUuid, int feedType)
{
    m_index = index;
    m_dragonUuid = dragonUuid;
    m_feedType = feedType;
    updateInfo();
}

void DragonToolsCell::updateInfo()
{
    const std::vector<ToolInfo>& tools = Dragons::getInstance()->m_feedTools;
    m_picNode->removeAllChildren();
    // The index may not fit the tool list; the cell then stays without an icon.
    if (m_index < 0 || m_index >= static_cast<int>(tools.size()))
        return;
    m_toolInfo = tools[m_index];
    CCCommonUtils::createGoodsIcon(m_toolInfo.itemId, m_picNode, {120, 120}, m_numLabel);
    m_numLabel->setString(CC_CMDITOA(m_toolInfo.getCNT()));

    // The test relies on experience being the lowest and energy the highest feed type. The type is
    // added to 182001, so type 1 uses text "182002"; an unknown type gets an empty name.
    const bool isKnown = m_feedType >= Dragons::experience && m_feedType <= Dragons::energy;
    const std::string name = isKnown ? localText(std::to_string(182001 + m_feedType)) : "";
    if (BitmapLabel* label = BitmapLabel::create(name, amountFont))
    {
        const Size& size = label->getContentSize();
        // An empty name can make a label without size, which must not be divided by. Otherwise the
        // smaller ratio wins, so both limits hold: 240 by 48 gives min(0.75, 0.5) = 0.5.
        if (size.width > 0 && size.height > 0)
            label->setScale(std::min(36 / size.height, 120 / size.width));
        label->setPositionY(m_nameLabel->getPositionY() - 5);
        // Being a child of m_picNode, the label is cleared together with the icon at the next
        // update.
        m_picNode->addChild(label);
    }
    m_desLabel->setString(m_toolInfo.getPara());
    m_nameLabel->setString(name);
}

// Touches

bool DragonToolsCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The second test rejects touches on a part of the cell that the list has clipped away.
    if (!isTouchInside(m_touchNode, touch) || !isTouchUnclipped(this, touch))
        return false;
    const int now = worldTime();
    // Stores the new time and keeps the old one, where 0 means no touch so far. The first touch is
    // accepted without an effect. Later ones need a newer time: after 100, another touch at 100 is
    // refused and one at 101 plays the effect.
    const int last = std::exchange(m_lastTouchTime, now);
    if (last == 0)
        return true;
    m_effectNode->removeAllChildren();
    if (now <= last)
        return false;
    m_effectNode->addChild(createFrameEffect("s_%05d.png", 4, 1.5f, 0.042f));
    return true;
}

void DragonToolsCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved too far is dragging the list, not choosing a tool.
    if (!isTap(touch, 10) || !isTouchInside(m_touchNode, touch))
        return;
    m_effectNode->removeAllChildren();
    const auto& dragons = Dragons::getInstance()->m_dragonMap;
    // Looked up at each tap, because the dragon may have left the map since the cell was filled.
    const auto found = dragons.find(m_dragonUuid);
    if (found == dragons.end())
        return;
    const TrainDragonInfo& dragon = found->second;
    // Returns nothing, like sureToUseCallback, so that both can be arms of the same conditional
    // expression below.
    const auto refuse = [](const char* textId) { hint(textId); };
    // Marching is checked before the feed type, so it rules out every kind of feeding. Forces and
    // energy are accepted only below their limit: 900 of 1000 may be fed, 1000 of 1000 may not.
    if (!dragon.marchid.empty())
        refuse("180031");
    else if (m_feedType == Dragons::experience)
        feedExperience(dragon);
    else if (m_feedType == Dragons::forces)
        dragon.forces < dragon.limit_forces ? sureToUseCallback() : refuse("180010");
    else if (m_feedType == Dragons::energy)
        dragon.energy < dragon.limit_energy ? sureToUseCallback() : refuse("180011");
}

void DragonToolsCell::feedExperience(const TrainDragonInfo& dragon)
{
    // Added as long long so that two large int values cannot overflow.
    const long long after = static_cast<long long>(dragon.exp) + wholeOf(m_toolInfo.getPara());
    // A dragon that can level up may go past the cap's experience, but the player is asked first.
    // One that cannot is refused beyond the end of its level: with an end at 1000, 900 + 100 is
    // fed and 900 + 200 is not.
    if (dragon.canLevelUp && after > DragonLevel(levelCap()).value)
        YesNoDialog::show(localText("180030"),
                          VoidCallback::create(this, &DragonToolsCell::sureToUseCallback));
    else if (!dragon.canLevelUp && after > DragonLevel(dragon.level).value)
        hint("180009");
    else
        sureToUseCallback();
    // Reached in all three cases, so the guide is told even if the tool was refused or the
    // question is still open.
    tellGuide("TD_feeduse");
}

void DragonToolsCell::sureToUseCallback()
{
    // Observers get the position in m_feedTools, not an item id, so it has to be read against that
    // same list.
    post(isFed, m_index);
}
