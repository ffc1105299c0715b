#pragma once

#include "engine/device/services/FakeService.h"

namespace engine {

// Lets players rate the game without leaving it.
class StoreReview {
 public:
  struct Ticket {
    std::string Error;  // empty when it worked
    std::string Id;
  };
  using Done = Callback<void(const Ticket&)>;

  static StoreReview& Get();

  virtual void RequestTicket(Done done) = 0;
  // The store does not tell whether the player has rated.
  virtual void Launch(const Ticket& ticket, Done done) = 0;

 protected:
  ~StoreReview() = default;
};

class FakeStoreReview final : public StoreReview, public FakeService {
 public:
  static FakeStoreReview& Get();

  Answers<Ticket> Requests{{.Id = "ticket"}};
  Answers<Ticket> Launches;

  void RequestTicket(Done done) override;
  void Launch(const Ticket& ticket, Done done) override;
};

}  // namespace engine
