/*
 * Records each request for a ticket and each launch, and answers them from two separate scripts,
 * so a test can let one work and the other fail.
 */
#include "engine/device/services/StoreReview.h"

#include "engine/core/Static.h"

namespace engine {

static Static<FakeStoreReview> fake;

FakeStoreReview& FakeStoreReview::Get() {
  return *fake;
}
StoreReview& StoreReview::Get() {
  return *fake;
}

void FakeStoreReview::RequestTicket(Done done) {
  Record("RequestTicket");
  Requests.Deliver(std::move(done));
}

void FakeStoreReview::Launch(const Ticket& ticket, Done done) {
  Record("Launch", {ticket.Id});
  Launches.Deliver(std::move(done));
}

}  // namespace engine
