#pragma once

#include "net/MorvantiRequest.h"
#include "ui/failure/IsRefusal.h"

namespace Zentile {

/// Whether to tell the player that a command was carried out. Where no answer came, that is so when the
/// refreshed records show it, which `isShown` says. An act that is told as done is also forgotten: whoever
/// sends the same again means another.
template <class T>
bool WasCarriedOut(const Net::Response<T>& reply, bool isShown) {
    if (reply.IsAccepted()) return true;
    if (!isShown || IsRefusal(reply.Result)) return false;
    Net::MorvantiRequest::Instance().Forget(reply.UnansweredId);
    return true;
}

}  // namespace Zentile
