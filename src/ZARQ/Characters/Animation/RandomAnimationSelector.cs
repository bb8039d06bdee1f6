using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters.Animation;

/// <summary>Goes on with one of several moves.</summary>
public class RandomAnimationSelector : AnimatorStateBehaviour
{
    [Authored]
    protected List<string> m_TriggerNames = [];

    protected virtual string GetRandomTrigger() => m_TriggerNames.GetRandomValue("");
}
