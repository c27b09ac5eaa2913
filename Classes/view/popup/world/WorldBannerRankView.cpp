/*
 * Counts how many kingdoms fly each banner and lists the banners from the most to the fewest.
 * updateInfo builds m_ranking from WorldController's serverList and reloads the table, whose
 * callbacks read m_ranking by row; the row's index is also its place. The table must therefore
 * exist before updateInfo is called.
 */
#include "view/popup/world/WorldBannerRankView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "scene/world/KingdomMaps.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

// A row

WorldBannerRankCell* WorldBannerRankCell::create(const std::string& banner, int count, int placeIndex)
{
    return createWith<WorldBannerRankCell>(&WorldBannerRankCell::init, banner, count, placeIndex);
}

bool WorldBannerRankCell::init(const std::string& banner, int count, int placeIndex)
{
    CCBLoadFile("WorldBannerRankCell", this, this);
    setData(banner, count, placeIndex);
    return true;
}

bool WorldBannerRankCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_numText, m_text1, m_text2)
        .asFamily("m_sprBG", m_sprBG)
        .asFamily("m_numspr", m_numspr)
        .MEMBERS(m_bannerSpr, m_bannerNode, m_hintBGNode);
}

void WorldBannerRankCell::setData(const std::string& banner, int count, int placeIndex)
{
    // Clears the flag of an earlier call, so that a cell given new data shows one flag.
    m_bannerNode->removeAllChildren();
    Sprite* flag = CCLoadSprite::createSprite(flagCodeOf(banner) + ".png");
    flag->setVisible(CCCommonUtils::isShowFlagForChinese());
    m_bannerNode->addChild(CCCommonUtils::setSpriteMaxSize(flag, 60));

    // Places 0 to 2 show their own background and medal and hide the number. From place 3 on all
    // of these are hidden and the number appears, beginning with 4.
    const int medals = static_cast<int>(m_numspr.size());
    for (int i = 0; i < medals; ++i)
    {
        m_sprBG[i]->setVisible(i == placeIndex);
        m_numspr[i]->setVisible(i == placeIndex);
    }
    m_numText->setVisible(placeIndex >= medals);
    m_numText->setString(CC_ITOA(placeIndex + 1));
    m_text1->setString(localText(banner));
    m_text2->setString(CC_CMDITOA(count));
}

// The view

WorldBannerRankView* WorldBannerRankView::create(int /*number*/)
{
    return createWith<WorldBannerRankView>(&WorldBannerRankView::init);
}

bool WorldBannerRankView::init()
{
    PopupBaseView::init();
    useSheets(this, {7});
    loadLayout(this, "WorldBannerRankView");
    setTitleName(localText("110141"));

    // Measured before changeBGHeight alters it, since the list has to grow by the difference.
    const int drawnHeight = static_cast<int>(m_buildBG->getContentSize().height);
    changeBGHeight(m_buildBG);
    const int height = static_cast<int>(m_buildBG->getContentSize().height);
    growDownward(m_infoList, static_cast<float>(height - drawnHeight));
    // One strip for each 100 of height, less 80: a height of 780 gives 7, at 103, 3, -97 and so on
    // down to -497.
    for (int i = 0; i < (height - 80) / 100; ++i)
        addSpriteAt(m_totalNode, "technology_09.png", {0, static_cast<float>(103 - 100 * i)});
    m_textLabel[0]->setString(localText("110142"));
    m_textLabel[1]->setString(localText("110143"));
    m_textLabel[2]->setString(localText("110144"));

    m_table = ListView::in(
        m_infoList, {620, 100}, [this] { return m_ranking.size(); },
        [this](int i)
        { return m_table->cell<WorldBannerRankCell>(m_ranking[i].first, m_ranking[i].second, i); });
    m_table->setTouchPriority(1);
    updateInfo();
    return true;
}

bool WorldBannerRankView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_buildBG)
        .asFamily("m_textLabel", m_textLabel)
        .MEMBERS(m_totalNode);
}

void WorldBannerRankView::updateInfo()
{
    std::map<std::string, int> counts;
    // Kingdoms without a king's name are not counted, so a banner flown only by such kingdoms does
    // not appear at all.
    for (const ServerListInfo& kingdom : WorldController::getInstance()->serverList)
        if (!kingdom.kingName.empty())
            counts[kingdom.banner]++;
    m_ranking.assign(counts.begin(), counts.end());
    // The map yields banners in the order of their text, and a stable sort keeps that order among
    // equals: DE 2, FR 3, US 2 becomes FR, DE, US.
    std::ranges::stable_sort(m_ranking, std::greater(), &std::pair<std::string, int>::second);
    m_table->reloadData();
}
