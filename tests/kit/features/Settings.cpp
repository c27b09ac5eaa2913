/*
 * Registers the purge of the feedback controller as a forget step.
 */
#include "controller/TestFeedBackController.h"
#include "kit/Feature.h"

namespace
{
const Feature::Added settings({.forget = TestFeedBackController::purge});
} // namespace
