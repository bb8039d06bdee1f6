using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Progression;
using ZARQ.WorldObjects;

namespace ZARQ.UI;

/// <summary>A meter with a gift at its end, which looks different in each world.</summary>
public class CounterUIWithGiftCrateUIHandler : CounterUIHandler
{
    [Authored]
    protected GiftCrateVisual m_GiftRenderer;

    [Authored]
    protected List<CratePerLocation> m_OverridePerLocationGiftRenderer = [];

    public GiftCrateVisual GiftRenderer => null;

    public override Transform GiftCrate => null;

    protected override ItemProgressionService ItemProgressionService() => null;

    /// <summary>The gift of one world.</summary>
    [Serializable]
    public sealed class CratePerLocation
    {
        public GiftCrateVisual m_GiftRenderer;
        public AssetVisual m_AssetVisual;
        public AnimationController m_OpenAnimator;
        public string m_OpenTrigger = "";
        public string m_CloseTrigger = "";
        public string m_WorldType = "NONE";
    }
}
