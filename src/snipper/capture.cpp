/*
 * Answers questions about a capture from its options, destinations and list of outputs, without
 * changing any of them. The automatic destination either takes the area at once or, when held, is
 * merged into what the user asks for later.
 */
#include "snipper/capture.h"

#include "utils/async/futurechain.h"

#include <algorithm>
#include <functional>

bool Capture::isWhiteboard() const
{
    return options.type == SnipType::Whiteboard || options.type == SnipType::TransparentWhiteboard;
}

bool Capture::outputsWhenSelected() const { return autoDestination.hasTargets() && !autoDestination.hold; }

bool Capture::isGivenUp() const
{
    // A following capture carries on, so this one doesn't count as given up.
    if (successor)
        return false;
    if (options.type == SnipType::ColorPicking || options.type == SnipType::BarcodeScan)
        return !hasCopiedText;
    return autoDestination.hasTargets() && !outputDestination.flags;
}

Destination Capture::mergedDestination(const Destination &destination) const
{
    if (!destination.flags || !autoDestination.hold || !autoDestination.hasTargets())
        return destination;
    Destination merged = autoDestination;
    merged.flags |= destination.flags;
    merged.files += destination.files;
    merged.patternFiles += destination.patternFiles;
    // Command and files are replaced together, as they belong to each other; the file lists above
    // are added up instead.
    if (!destination.command.isEmpty()) {
        merged.command = destination.command;
        merged.commandFiles = destination.commandFiles;
    }
    merged.notify = merged.notify && destination.notify;
    merged.uniqueNames = merged.uniqueNames || destination.uniqueNames;
    merged.noAutoSave = merged.noAutoSave || destination.noAutoSave;
    merged.leavesKeyboard = merged.leavesKeyboard && !destination.flags.testFlag(DestinationFlag::Pin);
    merged.decoration = destination.decoration;
    return merged;
}

bool Capture::isSending() const
{
    // With no outputs all_of is true, so nothing is being sent.
    return !std::all_of(outputs.cbegin(), outputs.cend(), std::mem_fn(&QFuture<void>::isFinished));
}

QFuture<void> Capture::allSent() const
{
    if (outputs.isEmpty())
        return makeFinishedFuture();
    // Waits for failed and cancelled outputs too, instead of ending at the first.
    FutureChain::Combinator all(FutureChain::Combinator::AllSettled);
    for (const QFuture<void> &output : outputs)
        all << output;
    return all.future().future();
}
