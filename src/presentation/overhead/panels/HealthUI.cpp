/*
 * Registers the hit point bar's class with the engine's reflection.
 */
#include "presentation/overhead/panels/HealthUI.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(presentation::HealthUI, "Zarn.Vorn.Actor.HealthUI");
