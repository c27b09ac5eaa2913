#pragma once

#include "view/popup/alliance/RankingView.h"

class PlayerRankInfo;
class SystemLabel;

/** The players by power (1), kills (2), castle (3), level (4) or dragon (5). */
class PlayerRankListView : public RankingView
{
public:
    static PlayerRankListView* create(int type);
    void updateInfo();

private:
    bool init(int type);
    void refreashData(RefObject* object);

    int m_type = 0;
    std::vector<CCSafeObject<PlayerRankInfo>> m_data;
};

/** A tap leads to what can be done with the player, or to the own profile. */
class PlayerRankListCell : public RankingRow
{
public:
    static PlayerRankListCell* create(PlayerRankInfo* info, int index, int type);
    void setData(PlayerRankInfo* info, int index, int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(PlayerRankInfo* info, int index, int type);
    bool isOwn() const;
    void showPicture(bool ofDragon);
    void showNames(bool ofDragon);
    void tapped() override;

    Bound<SystemLabel> m_text1;
    Bound<CCLabelQJ> m_text2;
    Bound<Sprite> m_otherheadSpr;
    Bound<Sprite> m_selfheadSpr;
    CCSafeObject<PlayerRankInfo> m_info;
};
