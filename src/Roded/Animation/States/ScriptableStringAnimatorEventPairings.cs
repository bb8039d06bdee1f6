using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Animation.States;

public sealed class StringEventPair
{
    public string Key;
    public ScriptableAnimatorStateEvent AnimatorStateEvent;
    public ScriptableAnimatorStateMachineEvent AnimatorStateMachineEvent;
}

/// <summary>Events of states by the words that clips call them with.</summary>
public sealed class ScriptableStringAnimatorEventPairings : DataAsset
{
    [Authored]
    private List<StringEventPair> _stringEventPairs = [];

    /// <summary>An empty pair when there is none of that key.</summary>
    public StringEventPair Find(string key) => _stringEventPairs.Find(pair => pair.Key == key) ?? new StringEventPair();
}
