/*
 * Writes the hover or default colour to the image on the button's own object. Entering sets the
 * hover colour, while leaving, releasing or Clear restores the default; without an image nothing
 * happens.
 */
#include "ui/widgets/buttons/InteractiveColorButton.h"

#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

using engine::Color;
using engine::Image;
using engine::Ref;

REGISTER_CLASS(InteractiveColorButton, "Zarn.Vorn.Widget.InteractiveColorButton");

void InteractiveColorButton::SetColor(const Color& color) {
  if (const Ref<Image> image = GetObject().GetComponent<Image>()) image->Color = color;
}

}  // namespace ui
