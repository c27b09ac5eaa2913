/*
 * Declares the choice of a kingdom's banner, built on the general choice of flags.
 */
#pragma once

#include "view/popup/world/FlagChoiceView.h"

class ValueDict;

/** The king gives his kingdom a banner. */
class CountryChooseFlagView : public FlagChoiceView
{
public:
    static CountryChooseFlagView* create();

private:
    bool init() override;
    void getFlagSuccess(ValueDict* reply);
    bool canChange() const override { return !m_selectFlag.empty() && m_selectFlag != m_inUse; }
    void onChangeClick(RefObject* sender, unsigned event) override;
    void confirmFun();
    void changeSuccess(RefObject* result);

    /* Empty until the server answers; until then any selected flag counts as a change. */
    std::string m_inUse;
};
