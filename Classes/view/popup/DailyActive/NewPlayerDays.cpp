/*
 * Shows the seven sign-in days from the state that PortActController holds, and hands a claim on
 * to it. The view passes its layout bindings through bind(), calls begin() once the members are
 * bound, and then refresh() whenever the state may have changed. Days count from 1 for callers,
 * while the arrays start at 0.
 */
#include "view/popup/DailyActive/NewPlayerDays.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PortActController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "view/popup/items/ChestUseView.h"

#include <algorithm>

static PortActController* port()
{
    return PortActController::getInstance();
}

MemberBindings& NewPlayerDays::bind(MemberBindings& bindings)
{
    return bindings.asFamily("m_rd1Node", m_rdNodes)
        .asFamily("m_del1Spr", m_delSprs)
        .asFamily("m_rd1Label", m_rdLabels)
        .MEMBERS(m_rwdBtn, m_particleNode, m_leftSpr, m_rightSpr, m_titleLabel);
}

void NewPlayerDays::begin()
{
    for (int i = 0; i < count; ++i)
    {
        // The marks start hidden; refresh() shows those of the claimed days and hides none again.
        m_delSprs[i]->setVisible(false);
        m_rdLabels[i]->setString(localText("106036", {std::to_string(i + 1)}));
    }
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText("111052"));
}

void NewPlayerDays::refresh()
{
    constexpr float gap = 10;
    const int day = port()->m_newPlayerDay;
    m_titleLabel->setString(localText("106038", {std::to_string(day)}));
    const float width = m_titleLabel->getShownSize().width;
    // The ornaments follow the title's shown width: 200 puts them at -110 and 110.
    m_leftSpr->setPositionX(-(width / 2 + gap));
    m_rightSpr->setPositionX(width / 2 + gap);

    // Clearing first keeps repeated refreshes from piling up glows, and leaves none once today's
    // reward is claimed.
    m_particleNode->removeAllChildren();
    const bool isOpen = port()->m_newPlayerSignIn != 1;
    m_rwdBtn->setEnabled(isOpen);
    if (isOpen)
        showGlow(day + 1);
    // With day 2 and an open sign-in, days 1 and 2 turn grey and the glow lies on day 3. The limit
    // keeps the index within the seven nodes.
    for (int claimed = 1; claimed <= std::min(day, count); ++claimed)
        showHaveGetRD(claimed);
}

void NewPlayerDays::showGlow(int day)
{
    if (day >= 1 && day <= count)
        m_particleNode->setPosition(m_rdNodes[day - 1]->getPosition() + Point(70, 70));
    for (int i = 1; i <= 3; ++i)
    {
        Node* glow = ParticleController::createParticle(CCCommonUtils::format("LandingChest_%d", i));
        if (!glow)
            continue;
        if (i == 1)
            glow->setPosition(0, -15);
        m_particleNode->addChild(glow);
    }
}

void NewPlayerDays::showHaveGetRD(int day)
{
    for (Node* child : m_rdNodes[day - 1]->getChildren())
    {
        if (auto* sprite = dynamic_cast<Sprite*>(child))
            CCCommonUtils::setSpriteGray(sprite, true);
    }
    // The mark gets its colour back after the loop, which greys it too if it is a child of the
    // day's node.
    CCCommonUtils::setSpriteGray(m_delSprs[day - 1], false);
    m_delSprs[day - 1]->setVisible(true);
}

int NewPlayerDays::dayAt(Touch* touch) const
{
    for (int i = 0; i < count; ++i)
        if (isTouchInside(m_rdNodes[i], touch))
            return i + 1;
    return 0;
}

void NewPlayerDays::clickShowRD(int day)
{
    // A day without a reward entry opens nothing.
    const auto found = port()->m_newPlayerRewards.find(day);
    if (found != port()->m_newPlayerRewards.end() && found->second)
        ChestRDView::open(found->second, day);
}

void NewPlayerDays::claim(const std::string& guideStep)
{
    // The sign stays until the owning view removes it, on an answer or on exit.
    m_waitInterface.showOn(m_rwdBtn);
    port()->startGetNewPlayerRD(guideStep);
}
