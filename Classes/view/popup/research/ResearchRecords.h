#pragma once

#include "model/ScienceItemInfo.h"

#include <map>

// What the research views look up.

/** A blank record, which the tree does not keep, for an id that it lacks. */
ScienceItemInfo& researchOf(int id);
bool isBeingResearched(const ScienceItemInfo& research);
/** 0 or less when it does not run. */
int researchSecondsLeft(const ScienceItemInfo& research);

constexpr int researchTabs = 4;
int positionOfCategory(int category);
/** The categories that have a tab, by its position from 1. */
std::map<int, int> categoriesByPosition();
