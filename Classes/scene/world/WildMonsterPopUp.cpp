/*
 * Fills a monster's card with its texts and an attack button, or hides the button when the
 * monster's level is still out of reach. A tap on the button checks whether the monster can be
 * attacked, then opens the march for the target tile, tells the guide and closes the card.
 */
#include "scene/world/WildMonsterPopUp.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/SpeedUpControl.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"

WildMonsterPopUp* WildMonsterPopUp::create(WorldCityInfo& tile)
{
    return createWith<WildMonsterPopUp>(&WildMonsterPopUp::initWithTile, tile);
}

bool WildMonsterPopUp::initWithTile(const WorldCityInfo& tile)
{
    if (!load("MonsterAttackCCB", tile))
        return false;
    CCCommonUtils::setButtonTitle(m_btn, localText("7100146"));
    m_dropText->setString(localText("101452"));

    // Monsters are beaten level by level.
    const int allowedLevel = WorldController::getInstance()->maxMonsterLevelKilled + 1;
    // With level 4 as the highest beaten, level 5 can be attacked, while level 6 gets the extra
    // line of text and no button.
    if (getLevel() > allowedLevel)
    {
        m_descriptionText->setString(localText("103760", {std::to_string(allowedLevel)}) + "\n" +
                                     localText("103050"));
        m_btn->setVisible(false);
        return true;
    }
    m_descriptionText->setString(localText("103050"));
    // Measured after the text is set, since the button moves down by this height: from -220, a
    // text 60 high puts it at -280.
    const float textHeight = m_descriptionText->getShownSize().height;
    m_btn->setPositionY(byScreen(-220, -480) - textHeight);
    return true;
}

Node* WildMonsterPopUp::getGuideNode(const std::string& name)
{
    // The button is given even while it is hidden for too high a level; other names give null.
    return name == "attack" ? static_cast<Button*>(m_btn) : nullptr;
}

Point WildMonsterPopUp::getBustOffset(const std::string& frame) const
{
    if (frame == "Yeren_bust.png")
        return {0, 150};
    if (frame == "Griffin_bust.png")
        return {-40, 0};
    if (frame == "rock_bust.png")
        return {-70, 0};
    // Pictures not listed above stay where they are.
    return {};
}

void WildMonsterPopUp::onAttackButton(RefObject* /*sender*/, unsigned /*event*/)
{
    WorldController* world = WorldController::getInstance();
    if (!world->canAttackMonster(m_monsterId))
    {
        closeSelf(); // stamina is offered only on an empty screen
        SpeedUpControl::getInstance()->checkPopUseEnery();
        hint("E100047");
        return;
    }
    world->openMarchDeploy(m_targetIndex, 0, 0, MarchMethodType::hunt);
    tellGuide("WM_attack");
    closeSelf();
}
