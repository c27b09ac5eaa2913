/*
 * Adapts AlliancePage to a search result by overriding its steps privately, so callers need only
 * create() and the base reaches the rest through virtual calls.
 */
#pragma once

#include "view/popup/alliance/AlliancePage.h"

/** An alliance that the search has found. */
class SearchAllianceInfoView : public AlliancePage
{
public:
    static SearchAllianceInfoView* create(AllianceInfo* alliance);

private:
    bool init(AllianceInfo* alliance);
    void arrange();

    bool isOfHomeServer() const override;
    void showIntroduction() override;
    void showMembershipButtons() override;
    void success(ValueDict* params) override;
    void cancelApply(ValueDict* params) override;
};
