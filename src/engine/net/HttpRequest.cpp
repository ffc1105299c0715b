/*
 * Carries HTTP requests on one background thread while their results appear on the main thread. A
 * request creates a Transfer, which holds the curl handle and the received bytes, and hands it to
 * the Carrier as an order. The Carrier's thread takes orders, lets curl work, and passes each
 * finished Transfer through the MainThreadQueue to HttpRequest::Finish. Shared ownership keeps a
 * Transfer alive for whichever side still needs it. Its Request pointer belongs to the main
 * thread, where Dispose clears it to keep a late result from reaching a request that is gone.
 */
#include "engine/net/HttpRequest.h"

#include <curl/curl.h>
#include <dlfcn.h>

#include <csignal>
#include <thread>

#include "engine/core/Console.h"
#include "engine/core/Text.h"
#include "engine/device/ActionQueue.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/net/NetworkSecurity.h"

namespace engine {

namespace {

// The library that speaks HTTP, loaded with the first request: the many below it would keep the player
// waiting for the first picture.
class Curl {
 public:
  static const Curl& Get() {
    static const Curl curl;
    return curl;
  }

// Each pointer takes its type from curl's header, so calls are checked by the compiler although
// the library is found at run time. FUNCTION(easy_init) looks up "curl_easy_init".
#define FUNCTION(name) decltype(&curl_##name) name = Find<decltype(&curl_##name)>("curl_" #name)
  FUNCTION(easy_init);
  FUNCTION(easy_setopt);
  FUNCTION(easy_getinfo);
  FUNCTION(easy_strerror);
  FUNCTION(easy_cleanup);
  FUNCTION(global_init);
  FUNCTION(multi_init);
  FUNCTION(multi_add_handle);
  FUNCTION(multi_remove_handle);
  FUNCTION(multi_perform);
  FUNCTION(multi_info_read);
  FUNCTION(multi_poll);
  FUNCTION(multi_wakeup);
#undef FUNCTION

 private:
  template <class Function>
  static Function Find(const char* name) {
    static void* library = dlopen("libcurl.so.4", RTLD_NOW);
    void* function = library ? dlsym(library, name) : nullptr;
    if (!function) throw EngineException(std::string("the library for HTTP can't be loaded: ") + dlerror());
    return reinterpret_cast<Function>(function);
  }
};

// The fields {"a", "1"} and {"b", ""} give "a=1&b=". An empty form gives an empty text.
std::string ToText(const HttpForm& form) {
  std::string text;
  for (const auto& [name, value] : form)
    text += (text.empty() ? "" : "&") + UrlEscape(name) + '=' + UrlEscape(value);
  return text;
}

// A file's name may hold signs that mean something else in an address.
std::string ToCurlAddress(std::string_view address) {
  constexpr std::string_view scheme = "file://";
  if (address.starts_with(scheme)) address.remove_prefix(scheme.size());
  // Anything but an absolute path, such as an http address, passes unchanged.
  if (!address.starts_with('/')) return std::string(address);
  std::string encoded(scheme);
  // Escapes each part between slashes and keeps the slashes themselves: "/a/b" gives "/a", then
  // "/b". The condition includes the size, so that a slash at the end is kept as well.
  for (size_t start = 1, end; start <= address.size(); start = end + 1) {
    end = std::min(address.find('/', start), address.size());
    encoded += '/' + UrlEscape(address.substr(start, end - start));
  }
  return encoded;
}

}  // namespace

// What the network thread works on. It may outlive the request.
class HttpRequest::Transfer {
 public:
  Transfer(const std::string& address, const std::string* body) : m_Handle(Curl::Get().easy_init()) {
    Set(CURLOPT_URL, ToCurlAddress(address).c_str());
    // A request may name a file, but a redirect may not: otherwise a server could point the
    // program at files of the device.
    Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    // Curl must not use signals for its timeouts, since it runs on a thread beside others.
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_ERRORBUFFER, m_Problem);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBytes);
    Set(CURLOPT_WRITEDATA, this);
    // Curl calls the progress function only with this switched off.
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_XFERINFOFUNCTION, &Transfer::OnProgress);
    Set(CURLOPT_XFERINFODATA, this);
    const std::string& trusted = NetworkSecurity::Settings().TrustedCertificates;
    if (!trusted.empty())
      Set(CURLOPT_CAINFO, trusted.c_str());  // the system's lie in a folder, which still counts
    if (!body) return;
    // The size must be set before the copy: curl then copies that many bytes instead of stopping
    // at the first zero byte. It has to copy, because the caller's body is gone before the
    // transfer runs.
    Set(CURLOPT_POSTFIELDSIZE, static_cast<long>(body->size()));
    Set(CURLOPT_COPYPOSTFIELDS, body->c_str());
  }
  ~Transfer() { Curl::Get().easy_cleanup(m_Handle); }

  CURL* Handle() const { return m_Handle; }

  // What went wrong, or empty.
  std::string Finish(CURLcode result) {
    // Curl's own message for this transfer tells more than the general text for the code, but it
    // isn't always filled in.
    if (result != CURLE_OK) return *m_Problem ? m_Problem : Curl::Get().easy_strerror(result);
    long status = 0;
    Curl::Get().easy_getinfo(m_Handle, CURLINFO_RESPONSE_CODE, &status);
    // A file has no status: it stays 0 and counts as success.
    return status >= 400 ? "HTTP status " + std::to_string(status) : "";
  }

  HttpRequest* Request = nullptr;  // for the main thread only; none once the request is disposed
  std::string Body;
  std::atomic<float> Progress = 0;

 private:
  // The option function takes variable arguments and can't convert them, so numbers must be passed
  // as long, as in 1L.
  template <class T>
  void Set(CURLoption option, T value) {
    Curl::Get().easy_setopt(m_Handle, option, value);
  }
  // Returning less than count would make curl abort the transfer. The unnamed size is always 1.
  static size_t OnBytes(const char* bytes, size_t, size_t count, Transfer* transfer) {
    transfer->Body.append(bytes, count);
    return count;
  }
  // The total is 0 while the size is unknown, and progress then stays as it was. A result other
  // than 0 would abort.
  static int OnProgress(Transfer* transfer, curl_off_t total, curl_off_t loaded, curl_off_t, curl_off_t) {
    if (total > 0) transfer->Progress = static_cast<float>(loaded) / static_cast<float>(total);
    return 0;
  }

  CURL* m_Handle;
  char m_Problem[CURL_ERROR_SIZE] = "";
};

// Carries all transfers, on one thread that runs until the very end of the program.
class HttpRequest::Carrier {
 public:
  static Carrier& Get() {
    // Never deleted, because the detached thread uses it until the process ends.
    static auto* carrier = new Carrier;
    return *carrier;
  }

  // Adding and removing are orders because the multi handle and the map are used on the Carrier's
  // thread alone. The order holds the transfer until it has run.
  void Add(const std::shared_ptr<Transfer>& transfer) {
    Order({Nobody, [this, transfer] {
             m_Transfers[transfer->Handle()] = transfer;
             Curl::Get().multi_add_handle(m_Handle, transfer->Handle());
           }});
  }
  void Remove(const std::shared_ptr<Transfer>& transfer) {
    Order({Nobody, [this, transfer] { End(transfer->Handle()); }});
  }

 private:
  Carrier() {
    // Must come before curl's global setup, which may initialize OpenSSL with its default cleanup
    // at exit.
    NetworkSecurity::PrepareLibrary();
    Curl::Get().global_init(CURL_GLOBAL_DEFAULT);
    m_Handle = Curl::Get().multi_init();
    std::thread([this] {
      // A connection that the other side has closed must not end the program.
      sigset_t signals;
      sigemptyset(&signals);
      sigaddset(&signals, SIGPIPE);
      pthread_sigmask(SIG_BLOCK, &signals, nullptr);
      for (;;) Guarded([this] { Run(); });
    }).detach();
  }

  void Order(Callback<> order) {
    m_Orders.Add(std::move(order));
    // Comes after the order is queued. If the thread is not asleep yet, curl remembers the wakeup
    // and the next poll returns at once, so no order waits for the full sleep.
    Curl::Get().multi_wakeup(m_Handle);
  }

  void Run() {
    while (Callback<> order = m_Orders.TryTake()) order();
    int count = 0;
    Curl::Get().multi_perform(m_Handle, &count);
    // Handle and result are passed on as copies, since curl's message is no longer valid once End
    // removes the handle.
    while (CURLMsg* message = Curl::Get().multi_info_read(m_Handle, &count))
      if (message->msg == CURLMSG_DONE) Deliver(message->easy_handle, message->data.result);
    constexpr int LongestSleep = 60'000;  // milliseconds; orders and answers end it
    Curl::Get().multi_poll(m_Handle, nullptr, 0, LongestSleep, nullptr);
  }

  void Deliver(CURL* handle, CURLcode result) {
    std::shared_ptr<Transfer> transfer = End(handle);
    // The transfer's Finish reads the curl handle here on the network thread; the request is
    // looked at on the main thread, as it may be disposed in between.
    MainThreadQueue::Add({Nobody, [transfer, error = transfer->Finish(result)] {
                            if (transfer->Request) transfer->Request->Finish(error);
                          }});
  }

  std::shared_ptr<Transfer> End(CURL* handle) {
    // A Remove that arrives after the delivery finds nothing and does nothing.
    auto found = m_Transfers.extract(handle);
    if (!found) return nullptr;
    // The handle has to leave the multi handle before the last owner drops the transfer, whose
    // destructor cleans it up.
    Curl::Get().multi_remove_handle(m_Handle, handle);
    return found.mapped();
  }

  CURLM* m_Handle;
  ActionQueue m_Orders;
  std::map<CURL*, std::shared_ptr<Transfer>> m_Transfers;
};

HttpRequest::HttpRequest(std::string address, const std::string* body) : m_Address(std::move(address)) {
  // Fetched first: its constructor sets up curl globally, which must happen before Transfer
  // creates a handle.
  Carrier& carrier = Carrier::Get();
  m_Transfer = std::make_shared<Transfer>(m_Address, body);
  m_Transfer->Request = this;
  carrier.Add(m_Transfer);
}

HttpRequest::~HttpRequest() {
  Dispose();
}

Pin<HttpRequest> HttpRequest::Get(std::string address) {
  return new HttpRequest(std::move(address), nullptr);
}

Pin<HttpRequest> HttpRequest::Post(std::string address, const HttpForm& form) {
  std::string body = ToText(form);
  return new HttpRequest(std::move(address), &body);
}

float HttpRequest::Progress() const {
  if (m_IsDone) return 1;
  return m_Transfer ? m_Transfer->Progress.load() : 0;
}

void HttpRequest::Finish(const std::string& error) {
  m_Body = std::move(m_Transfer->Body);
  m_Error = error;
  m_IsDone = true;
  // From now on Dispose has nothing to do, so a finished request keeps its body and error.
  m_Transfer = nullptr;
}

void HttpRequest::Dispose() {
  if (!m_Transfer) return;
  // Cleared first, so that a result already waiting in the MainThreadQueue is dropped.
  m_Transfer->Request = nullptr;
  Carrier::Get().Remove(m_Transfer);
  m_Transfer = nullptr;
}

}  // namespace engine
