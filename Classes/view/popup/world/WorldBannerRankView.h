#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <vector>

class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class NineSprite;
class Sprite;

/** A banner, its place and the number of its kingdoms. */
class WorldBannerRankCell : public TableViewCell, public LayoutOwner
{
public:
    static WorldBannerRankCell* create(const std::string& banner, int count, int placeIndex);
    void setData(const std::string& banner, int count, int placeIndex);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& banner, int count, int placeIndex);

    Bound<CCLabelQJ> m_numText;
    Bound<CCLabelQJTTF> m_text1;
    Bound<CCLabelQJ> m_text2;
    std::array<Bound<NineSprite>, 4> m_sprBG; // of the first three places, and of all
    std::array<Bound<Sprite>, 3> m_numspr;
    Bound<Sprite> m_bannerSpr;
    Bound<Node> m_bannerNode;
    Bound<Node> m_hintBGNode;
};

/** The banners, ranked by the kings who fly them. It shows the list of kingdoms as that is when it opens. */
class WorldBannerRankView : public PopupBaseView, public LayoutOwner
{
public:
    /** The number changes nothing. */
    static WorldBannerRankView* create(int number);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void updateInfo();

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    std::array<Bound<CCLabelQJ>, 3> m_textLabel;
    Bound<Node> m_totalNode;
    CCSafeObject<ListView> m_table;
    std::vector<std::pair<std::string, int>> m_ranking; // banners and their counts
};
