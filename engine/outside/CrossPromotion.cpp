/*
 * Answers a call that wants a reply with a posted message, delivered to the first active object of
 * the recipient's name, searching the resident scene first.
 */
#include "engine/outside/CrossPromotion.h"

#include "engine/object/Scenes.h"
#include "engine/task/Inbox.h"

namespace Engine {
namespace {

Ref<Object> FindNamed(const std::vector<Object*>& objects, std::string_view name) {
    for (Object* object : objects) {
        // Skips the whole branch, as nothing below an inactive object is active in the tree.
        if (!object->IsActive()) continue;
        if (object->Name() == name) return object;
        if (const Ref<Object> found = FindNamed(object->Children(), name)) return found;
    }
    return nullptr;
}

}  // namespace

void CrossPromotion::Recipient::Deliver(std::string_view reply) const {
    for (const Scene* scene : Scenes::All()) {
        if (const Ref<Object> found = FindNamed(scene->Roots(), object)) {
            found->Send(method, reply);
            return;
        }
    }
}

void CrossPromotion::Call(Request request) {
    if (!request.recipient) return;
    // Copies the recipient, since the request is gone when this runs.
    Inbox::OfMainThread().Post([recipient = *request.recipient] { recipient.Deliver("unavailable"); });
}

}  // namespace Engine
