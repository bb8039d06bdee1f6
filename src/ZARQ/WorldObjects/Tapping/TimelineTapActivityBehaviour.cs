using System.Collections;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Each tap moves a timeline on.</summary>
public class TimelineTapActivityBehaviour : TapActivityBehaviour, ISerializable
{
    public const string TIMELINE_SAVE_KEY = "TimelineRatioKey";

    [Authored]
    protected TimelinePlayer m_Timeline;

    [Authored]
    protected bool _saveTimeline;

    /// <summary>The pup rides along.</summary>
    [Authored]
    protected bool m_ParentCharacterUnderAnchor;

    [Authored]
    protected Transform m_CharacterAnchor;

    [Authored]
    protected bool m_ResetCharacterPosition;

    [Authored]
    protected bool m_ResetCharacterRotation;

    [Authored]
    protected bool m_ResetCharacterParentOnEnd;

    /// <summary>The taps sound from this name with 1 up to its name with <see cref="_numTapCounts"/>.</summary>
    [Authored]
    protected string _tapSFXPrefix = "";

    [Authored]
    protected int _numTapCounts;

    public TimelinePlayer Timeline => m_Timeline;

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
