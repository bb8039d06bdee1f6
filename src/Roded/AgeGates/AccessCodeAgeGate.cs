using System;
using Engine.Objects;
using Roded.Attributes;
using Roded.Patterns.Singleton;

namespace Roded.AgeGates;

/// <summary>Holds the code that opens what only developers should reach.</summary>
[ResourcePath("Security/AccessCodeAgeGate")]
public sealed class AccessCodeAgeGate : ScriptableSingleton<AccessCodeAgeGate>
{
    /// <summary>Five digits. Empty lets nobody in.</summary>
    [Authored]
    private string _accessCode = "";

    public string AccessCode => _accessCode;

    /// <summary>Asks for the code; the callback runs only when it was right.</summary>
    public static void Show(Action callback)
    {
        var builder = new AgeGateBuilder { ShowLeavingAgeGate = false, ChallengeType = AgeGateChallengeType.AccessCode, ForceBuilderChallengeType = true };
        builder.Succeeded += callback;
        builder.ShowAgeGate();
    }
}
