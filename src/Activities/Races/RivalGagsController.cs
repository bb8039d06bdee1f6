using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows why an opponent dawdles, and what makes it hurry: a thing that moves along with it for as long.</summary>
public sealed class RivalGagsController : WorldObjectBaseController
{
    // In seconds.
    private const float GROWING = 0.2f;
    private const float SILENCE = 14;

    [Authored]
    private List<Gag> m_Gags = [];

    private SceneObject m_Shown;
    private float m_Size;
    private float m_Silence;

    public override void Dispose()
    {
        Show(null);
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        m_Silence += deltaTime;
        if (WorldObject.GetController<RivalPaceController>() is not { Rival: { } rival } pace || Find(rival.CharacterName) is not { } gag || !(pace.IsDawdling || pace.IsHurrying))
        {
            Show(null);
            return;
        }
        var wanted = pace.IsDawdling ? gag.m_Dawdles : gag.m_Hurries;
        if (wanted != m_Shown)
        {
            Show(wanted);
            Say(pace.IsDawdling ? gag.m_DawdlingVO : gag.m_HurryingVO);
        }
        m_Size = Maths.MoveTowards(m_Size, 1, deltaTime / GROWING);
        wanted.Transform.SetPose(rival.Transform.Position, rival.Transform.Rotation);
        wanted.Transform.LocalScale = Vector3.One * m_Size;
    }

    private Gag Find(CharacterName rival)
    {
        foreach (var gag in m_Gags)
        {
            if (gag.m_Character == rival)
            {
                return gag;
            }
        }
        return null;
    }

    private void Show(SceneObject thing)
    {
        if (thing != m_Shown)
        {
            IfAlive(m_Shown)?.SetActive(false);
            (m_Shown, m_Size) = (thing, 0);
            IfAlive(thing)?.SetActive(true);
        }
    }

    private void Say(string line)
    {
        if (m_Silence > SILENCE && !VOController.IsPlaying)
        {
            m_Silence = 0;
            VOController.PlayVoiceOver(line);
        }
    }

    /// <summary>The jokes for one opponent.</summary>
    [Serializable]
    public sealed class Gag
    {
        public CharacterName m_Character;

        [Needed]
        public SceneObject m_Dawdles;

        [Needed]
        public SceneObject m_Hurries;

        public string m_DawdlingVO = "";
        public string m_HurryingVO = "";
    }
}
