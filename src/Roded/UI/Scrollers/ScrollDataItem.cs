using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Sound;
using Roded.Debugging;

namespace Roded.UI.Scrollers;

/// <summary>Where an entry stands across the way the list scrolls.</summary>
public enum ScrollDataItemAlignment
{
    Center = 0,
    LeftOrBottom = 1,
    RightOrTop = 2,
}

/// <summary>One entry of a list: what it is called and what it shows.</summary>
public class ScrollDataItem : SceneComponent, IComparable
{
    /// <summary>Lent to the list while it is in sight.</summary>
    public SceneObject ToBeDisplayed;

    /// <summary>As large as the entry; without one that of <see cref="ToBeDisplayed"/> counts, and then its looks.</summary>
    public Collider ItemCollider;

    public SoundClip SfxTouchBegin;
    public SoundClip SfxTouchEnded;
    public SoundClip SfxTap;
    public ScrollDataItemAlignment Alignment = ScrollDataItemAlignment.Center;

    /// <summary>Further from the middle, for those that don't stand in it.</summary>
    public float AlignmentPadding;

    [Authored]
    private string _itemID = "";

    [Authored]
    private SceneObject _highlightItem;

    [Authored]
    private bool _enableItemTappedFeedback;

    [Authored]
    private Vector3 _feedbackPositionOffset;

    [Authored]
    private Vector3 _feedbackScaleOffset;

    private bool _showInTray = true;

    public virtual string ItemID
    {
        get => _itemID;
        set => _itemID = value;
    }

    public bool ItemIsHighlighted { get; protected set; }

    /// <summary>One that isn't shown takes no room.</summary>
    [Authored]
    public bool ShowInTray
    {
        get => _showInTray;
        set => _showInTray = value;
    }

    /// <summary>It gives way while a finger rests on it.</summary>
    public bool ItemTappedFeedbackEnabled => _enableItemTappedFeedback;

    public Vector3 FeedbackPositionOffset => _feedbackPositionOffset;

    public Vector3 FeedbackScaleOffset => _feedbackScaleOffset;

    public SceneObject GetHighlightItem => _highlightItem;

    /// <summary>By the names of their objects.</summary>
    public virtual int CompareTo(object other)
    {
        if (other is ScrollDataItem item && Alive(item))
        {
            return string.Compare(SceneObject.Name, item.SceneObject.Name, StringComparison.CurrentCulture);
        }
        if (other is not (null or ScrollDataItem))
        {
            Devorni.LogWarning("CompareTo: Object is not an ScrollDataItem");
        }
        return 0;
    }

    public virtual void HighlightItem(bool enable)
    {
        ItemIsHighlighted = enable;
        IfAlive(_highlightItem)?.SetActive(enable);
    }
}
