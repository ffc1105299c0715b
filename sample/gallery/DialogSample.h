#pragma once

#include "engine/core/Callback.h"
#include "ui/AbstractDialog.h"

namespace gallery {

// What a dialog shows when `./play --show` opens it alone. It stands in a file of the folder dialogs:
//   const DialogSample<MailDialog> mail([](MailDialog& dialog) { dialog.SetData(someMail); });
class AnyDialogSample {
 public:
  // Leaves a dialog without a sample as it is.
  static void Show(game::AbstractDialog* dialog);

 protected:
  static void Add(engine::Callback<void(game::AbstractDialog*)> fill);
};

template <class Dialog>
class DialogSample : AnyDialogSample {
 public:
  explicit DialogSample(void (*fill)(Dialog& dialog)) {
    Add({engine::Nobody, [fill](game::AbstractDialog* any) {
           if (auto* dialog = dynamic_cast<Dialog*>(any)) fill(*dialog);
         }});
  }
};

}  // namespace gallery
