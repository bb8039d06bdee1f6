/*
 * Gives typed access to the loose table that travels through the flow to and from a gate.
 * AgeGateBuilder fills one from its properties, AgeGateView reads it when it loads, and the view
 * fills another to send its result back. The properties read and write entries named in
 * AgeGateView.FlowParameterKeys, so nothing is kept outside the table.
 */
using System;
using System.Collections.Generic;
using Roded.Flow;
using Roded.UI.Styles;
using Keys = Roded.AgeGates.AgeGateView.FlowParameterKeys;

namespace Roded.AgeGates;

/// <summary>What a gate for grown-ups needs to know, and hands on with its result. Values that nobody has set are null.</summary>
public sealed class AgeGateParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    public ZUIStyleResource Style { get => Get<ZUIStyleResource>(Keys.Style); set => Set(Keys.Style, value); }

    /// <summary>
    /// Runs when the gate closes: the builder's own handler first, then those that had subscribed
    /// to its Closed event when the table was made.
    /// </summary>
    public Action<AgeGateChallengeResult> Closed { get => Find<Action<AgeGateChallengeResult>>(Keys.Actions.Closed); set => Set(Keys.Actions.Closed, value); }

    public Action Opened { get => Find<Action>(Keys.Actions.Opened); set => Set(Keys.Actions.Opened, value); }

    /// <summary>
    /// Only a boxed int counts: a missing entry, a text such as "2" or a long gives null, and the
    /// view then leaves the challenge's own limit.
    /// </summary>
    public int? MaxAttempts { get => Table.GetValueOrDefault(Keys.MaxAttempts) as int?; set => Set(Keys.MaxAttempts, value); }

    /// <summary>
    /// Null means not given, and the view then leaves its setting alone; false is an order to
    /// switch it off.
    /// </summary>
    public bool? SaveBirthYear { get => FindFlag(Keys.SaveBirthyear); set => Set(Keys.SaveBirthyear, value); }

    public bool? ShowChallengeMessage { get => FindFlag(Keys.ShowChallengeMessage); set => Set(Keys.ShowChallengeMessage, value); }

    public bool? ShowTitle { get => FindFlag(Keys.ShowTitle); set => Set(Keys.ShowTitle, value); }

    public bool? ShowCloseButton { get => FindFlag(Keys.ShowCloseButton); set => Set(Keys.ShowCloseButton, value); }

    public bool? ShowResultMessage { get => FindFlag(Keys.ShowResultMessage); set => Set(Keys.ShowResultMessage, value); }

    public bool? ShowLeavingNote { get => FindFlag(Keys.ShowLeavingNote); set => Set(Keys.ShowLeavingNote, value); }

    public bool? FullScreenCloseButton { get => FindFlag(Keys.FullScreenCloseButton); set => Set(Keys.FullScreenCloseButton, value); }

    public bool HasChallengeParameters => Has(Keys.ChallengeParameters);

    /// <summary>For the question alone.</summary>
    public Dictionary<string, object> ChallengeParameters { get => Find<Dictionary<string, object>>(Keys.ChallengeParameters); set => Set(Keys.ChallengeParameters, value); }

    /// <summary>
    /// Asked before NoteMessage, because a given note may still be null; the view then uses the
    /// standard one.
    /// </summary>
    public bool HasNoteMessage => Has(Keys.NoteMessage);

    public string NoteMessage { get => Find<string>(Keys.NoteMessage); set => Set(Keys.NoteMessage, value); }

    public bool ForceBuilderChallengeType { get => Get<bool>(Keys.ForceBuilderChallengeType); set => Set(Keys.ForceBuilderChallengeType, value); }

    /// <summary>
    /// Accepts an entry of any type through its ToString; null when there is none.
    /// </summary>
    public string TitleMessage { get => Table.GetValueOrDefault(Keys.TitleMessage)?.ToString(); set => Set(Keys.TitleMessage, value); }

    public bool HasChallengeObserver => Has(Keys.ChallengeObserver);

    public IAgeGateChallengeObserver ChallengeObserver { get => Find<IAgeGateChallengeObserver>(Keys.ChallengeObserver); set => Set(Keys.ChallengeObserver, value); }

    /// <summary>A description names it by a word.</summary>
    public AgeGateChallengeType ChallengeType { get => AgeGateView.ParseChallengeType(Table.GetValueOrDefault(Keys.ChallengeType)); set => Set(Keys.ChallengeType, value); }

    /// <summary>The place that asked.</summary>
    public string FiringLocation { get => Find<string>(Keys.AgeGateFiringLocation); set => Set(Keys.AgeGateFiringLocation, value); }

    /// <summary>Comes back with the result.</summary>
    public object Parameter { get => Table.GetValueOrDefault(Keys.Parameter); set => Set(Keys.Parameter, value); }

    /// <summary>
    /// Filled by the view for the action that leaves the gate; AgeGateBuilder doesn't set it.
    /// </summary>
    public AgeGateChallengeResult Result { get => Get<AgeGateChallengeResult>(Keys.Result); set => Set(Keys.Result, value); }
}
