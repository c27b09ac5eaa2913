/*
 * Declares a ranking popup picked by one integer type and the row that shows one alliance in it,
 * both built on shared ranking classes. View and row hold their alliances through counted
 * references, so a row's alliance stays alive even if the view's list is replaced.
 */
#pragma once

#include "view/popup/alliance/RankingView.h"

class AllianceRankInfo;
class SystemLabel;
class ValueDict;

/** The alliances by power (1), kills (2) or held zones (3). */
class AllianceRankView : public RankingView
{
public:
    static AllianceRankView* create(int type);
    void updateInfo();

private:
    bool init(int type);
    void refreashData(RefObject* object);

    // Zero matches none of the three rankings, which count from 1.
    int m_type = 0;
    std::vector<CCSafeObject<AllianceRankInfo>> m_data;
};

/** A tap leads to the alliance's page. */
class AllianceRankListCell : public RankingRow
{
public:
    static AllianceRankListCell* create(AllianceRankInfo* info, int index, int type);
    void setData(AllianceRankInfo* info, int index, int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(AllianceRankInfo* info, int index, int type);
    void tapped() override;
    void showAllianceInfo(ValueDict* params);

    Bound<SystemLabel> m_text1;
    Bound<SystemLabel> m_text2;
    CCSafeObject<AllianceRankInfo> m_info;
    CCSafeObject<AllianceRankInfo> m_wanted; // being searched
};
