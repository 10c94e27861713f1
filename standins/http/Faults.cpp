/*
 * Builds faults: functions that are handed a route and return an answer in its place. Those made
 * by `Instead` leave the route uncalled, so the server's state stays as it was, while those made
 * by `Afterwards` call it first and then change what it returned.
 */
#include "standins/http/Faults.h"

namespace Orvane::Faults {
namespace {

Fault Afterwards(std::function<void(Answer&)> change) {
    return [change = std::move(change)](const std::function<Answer()>& route) {
        Answer answer = route();
        change(answer);
        return answer;
    };
}

}  // namespace

Fault Instead(Answer answer) {
    return [answer = std::move(answer)](const std::function<Answer()>&) { return answer; };
}

Fault HangUpBefore() {
    return Instead(Answer::HangUp());
}

Fault Status(int status) {
    return Instead({.Status = status});
}

Fault Silence() {
    return Instead(Answer::Silence());
}

Fault LoginPage() {
    return Instead({.Body = "<html>Welcome! Please log in.</html>", .ContentType = "text/html"});
}

Fault HangUpAfter() {
    // The route has run by now, so its effects stay although its whole answer is replaced.
    return Afterwards([](Answer& answer) { answer = Answer::HangUp(); });
}

Fault CutShort() {
    return Afterwards([](Answer& answer) {
        // A body of 9 bytes is cut after 4 while its Content-Length still says 9. An empty body
        // has nothing to cut, so a length of 1 is claimed for a byte that is not sent.
        answer.CutAfter = answer.Body.size() / 2;
        if (answer.Body.empty()) answer.ClaimedLength = 1;
    });
}

Fault WrongMediaType() {
    return Afterwards([](Answer& answer) { answer.ContentType = "text/html"; });
}

Fault EmptyObject() {
    return Afterwards([](Answer& answer) { answer.Body = "{}"; });
}

Fault Delay(double seconds) {
    return Afterwards([seconds](Answer& answer) { answer.DelaySeconds = seconds; });
}

std::vector<NamedFault> Quick() {
    return {{"hang-up before", HangUpBefore()},
            {"hang-up after", HangUpAfter()},
            {"401", Status(401)},
            {"410", Status(410)},
            {"412", Status(412)},
            {"500", Status(500)},
            {"login page", LoginPage()},
            {"cut short", CutShort()},
            {"wrong media type", WrongMediaType()},
            {"empty object", EmptyObject()}};
}

}  // namespace Orvane::Faults
