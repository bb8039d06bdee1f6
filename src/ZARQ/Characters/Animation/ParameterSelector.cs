using System;
using System.Collections.Generic;
using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using Roded.Types;
using ZARQ.Worlds;

namespace ZARQ.Characters.Animation;

/// <summary>Chooses one of several animations of a state, never the same twice in a row, and plays a spoken line for it.</summary>
public class ParameterSelector : AnimatorStateBehaviour
{
    [Serializable]
    public sealed class IndexToVO
    {
        public int m_Index;
        public string m_VO = "";
    }

    /// <summary>Stands in the keys of lines for the pup that says them.</summary>
    public const string DORVO = "DORVO";

    /// <summary>The behaviour belongs to a group of states instead of one state.</summary>
    [Authored]
    private bool m_IsSubStateMachine;

    [Authored]
    private string m_ParameterName = "";

    /// <summary>Both ends can be chosen.</summary>
    [Authored]
    private MinMaxInt m_ParameterRange;

    [Authored]
    private bool m_SetAsFloat;

    [Authored]
    private bool m_PlayVO;

    [Authored]
    private string m_VOType = "NONE";

    [Authored]
    private bool m_PlayOneShotVO;

    [Authored]
    private string m_OneShotVO = "";

    [Authored]
    private List<IndexToVO> m_VOListParamIndexed = [];

    private readonly List<int> m_RemainingValues = [];

    public CharacterName CharacterName { get; set; } = CharacterName.DORVO;

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!m_IsSubStateMachine)
        {
            Select(animator);
        }
    }

    protected override void OnMachineEntered(Animator animator, int pathHash)
    {
        if (!m_IsSubStateMachine)
        {
            EngineLog.Error("[ParameterSelector] This object is a state machine, should have m_IsSubStateMachine checked offline!", animator.SceneObject);
            m_IsSubStateMachine = true;
        }
        Select(animator);
    }

    protected virtual int GetNextValue()
    {
        Refill(null);
        var value = m_RemainingValues[0];
        m_RemainingValues.RemoveAt(0);
        Refill(value);
        return value;
    }

    private void Refill(int? lastValue)
    {
        if (m_RemainingValues.Count > 0)
        {
            return;
        }
        var (first, last) = (Math.Min(m_ParameterRange.Min, m_ParameterRange.Max), Math.Max(m_ParameterRange.Min, m_ParameterRange.Max));
        for (var value = first; value <= last; value++)
        {
            m_RemainingValues.Add(value);
        }
        m_RemainingValues.Shuffle(new Random(SharedRandom.Range(int.MinValue, int.MaxValue)));
        if (m_RemainingValues.Count > 1 && m_RemainingValues[0] == lastValue)
        {
            // The last value of the round before must not come first in this one.
            m_RemainingValues.RemoveAt(0);
            m_RemainingValues.Insert(SharedRandom.Range(1, m_RemainingValues.Count + 1), lastValue.Value);
        }
    }

    private void Select(Animator animator)
    {
        var value = GetNextValue();
        if (m_SetAsFloat)
        {
            animator.SetFloat(m_ParameterName, value);
        }
        else
        {
            animator.SetInt(m_ParameterName, value);
        }
        if (!m_PlayVO || (m_VOType.Length > 0 && !VOController.CanPlayVOType(m_VOType)))
        {
            return;
        }
        if (m_PlayOneShotVO)
        {
            PlayVO(m_OneShotVO);
        }
        var emote = m_ParameterName.Length == 0 ? 0 : value;
        if (m_VOListParamIndexed.Find(entry => entry.m_Index == emote) is { } line)
        {
            PlayVO(line.m_VO);
        }
    }

    // A pup in costume uses the lines of the pup itself.
    private void PlayVO(string key)
        => VOController.PlayVoiceOver(CharacterName is CharacterName.NONE ? key : key.Replace(DORVO, GameConstants.GetBaseCharacterNameString(CharacterName)));
}
