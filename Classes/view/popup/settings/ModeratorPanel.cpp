#include "view/popup/settings/ModeratorPanel.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "engine/director/Director.h"
#include "view/shapes/Particles.h"
#include "view/shapes/TiledGround.h"

#include <cmath>

bool ModeratorPanel::load(const char* layout, OnPads form)
{
    PopupBaseView::init();
    if (form == OnPads::ownForm)
        setIsHDPanel(true);
    m_isPadForm = form == OnPads::ownForm && isHD();
    loadLayout(this, layout);
    m_growth = std::trunc(Director::shared()->getWinSize().height - (m_isPadForm ? 2048 : 852));
    for (Node* part : partsOf(m_bottomNode, m_bgContainer))
        part->moveBy(0, -m_growth);
    addBG();
    return true;
}

void ModeratorPanel::addBG()
{
    const float scale = m_isPadForm ? 2.4f : 1;
    m_bgContainer->addChild(
        TiledGround{.scaleX = scale, .scaleY = scale}.upTo(Director::shared()->getWinSize().height));
}

void ModeratorPanel::addFires()
{
    addParticles(m_fireNode1, "UiFire_", 4);
    addParticles(m_fireNode2, "UiFire_", 4);
}

bool ModeratorPanel::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgContainer, m_bottomNode, m_fireNode1, m_fireNode2);
}
