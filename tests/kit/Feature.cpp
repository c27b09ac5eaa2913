/*
 * Keeps the list of features that register themselves through Feature::Added, and runs their
 * hooks, skipping those left null.
 */
#include "kit/Feature.h"

#include <vector>

static std::vector<Feature>& features()
{
    // Created on first use, because features in other files may register before this file's own
    // statics would be ready.
    static std::vector<Feature> all;
    return all;
}

Feature::Added::Added(const Feature& feature)
{
    features().push_back(feature);
}

void Feature::forgetAll()
{
    for (const Feature& feature : features())
    {
        if (feature.forget)
            feature.forget();
    }
}

Belongings Feature::belongings()
{
    Belongings all;
    for (const Feature& feature : features())
    {
        if (feature.own)
            feature.own(all);
    }
    return all;
}

Belongings Feature::beliefs()
{
    Belongings all = belongings();
    for (const Feature& feature : features())
    {
        if (feature.told)
            feature.told(all);
    }
    return all;
}
