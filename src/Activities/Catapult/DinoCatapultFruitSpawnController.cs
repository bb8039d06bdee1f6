using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets fruit grow on the palm one after another, of random kinds, but never three alike in a row.</summary>
public class DinoCatapultFruitSpawnController : WorldObjectBaseController
{
    private const string SPAWN_FRUIT = "SpawnFruit";

    [Authored, Needed]
    protected Animator m_TreeFruitContainer;

    /// <summary>The fruit on the palm, one for each kind.</summary>
    [Authored]
    protected List<SceneObject> m_TreeFruitVisuals = [];

    protected int m_FruitTypeIndex;
    protected int m_PrevFruitTypeIndex;
    protected int m_PrevPrevFruitTypeIndex = 1;

    private Action m_OnRandomFruitSelected;

    public event Action OnRandomFruitSelected { add => Handlers.AddOnce(ref m_OnRandomFruitSelected, value); remove => m_OnRandomFruitSelected -= value; }

    public int FruitTypeIndex => m_FruitTypeIndex;

    /// <summary>Called by the timeline that pulls the catapult back.</summary>
    public void SpawnRandomFruit()
    {
        m_TreeFruitContainer.Transform.LocalScale = Vector3.Zero;
        (m_PrevPrevFruitTypeIndex, m_PrevFruitTypeIndex) = (m_PrevFruitTypeIndex, m_FruitTypeIndex);
        do
        {
            m_FruitTypeIndex = SharedRandom.Range(0, m_TreeFruitVisuals.Count);
        }
        while (m_TreeFruitVisuals.Count > 1 && m_FruitTypeIndex == m_PrevFruitTypeIndex && m_FruitTypeIndex == m_PrevPrevFruitTypeIndex);
        m_OnRandomFruitSelected?.Invoke();
        Show(m_FruitTypeIndex);
        m_TreeFruitContainer.SetTrigger(SPAWN_FRUIT);
    }

    public void HideFruit() => Show(-1);

    private void Show(int kind)
    {
        for (var i = 0; i < m_TreeFruitVisuals.Count; i++)
        {
            IfAlive(m_TreeFruitVisuals[i])?.SetActive(i == kind);
        }
    }
}
