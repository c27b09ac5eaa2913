#pragma once

#include "Ext/GUI/CCLabelBatch.h"

/** A countdown among the map's batched labels. It hides at zero. */
class ProgressTimeBar : public CCLabelBatch
{
public:
    /** Null without the batch. */
    static ProgressTimeBar* create(const std::string& text, CCLabelBatchNode* batch, int seconds);

private:
    void updateTime(float seconds);

    double m_leftTime = 0;
};
