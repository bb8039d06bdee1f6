/*
 * Describes one picture by its atlas and its name there, plus values that listeners of marked
 * pictures can read. SpriteId translates between name and index at each access, so the index
 * follows the atlas when its pictures change places. While a clip plays, the behaviour reads the
 * atlas and SpriteId to show the picture, and TriggerEvent to decide whether to report it.
 */
using System;
using Engine.Objects;

namespace Roded.Sprites.Animations;

/// <summary>A picture of a clip, with the values for listeners.</summary>
[Serializable]
public sealed class RodedSpriteAnimationFrame
{
    [Authored]
    private RodedSpriteAtlasData _spriteAtlas;

    [Authored]
    private string _spriteName = "";

    [Authored]
    private bool _triggerEvent;

    [Authored]
    private string _eventInfo = "";

    [Authored]
    private int _eventInt;

    [Authored]
    private float _eventFloat;

    public RodedSpriteAnimationFrame()
    {
    }

    public RodedSpriteAnimationFrame(RodedSpriteAtlasData atlas, int spriteId)
    {
        // The atlas comes first, because the SpriteId setter looks up the name in it.
        _spriteAtlas = atlas;
        SpriteId = spriteId;
    }

    public RodedSpriteAnimationFrame(RodedSpriteAnimationFrame other) => CopyFrom(other);

    public RodedSpriteAtlasData SpriteAtlas
    {
        get => _spriteAtlas;
        set => _spriteAtlas = value;
    }

    public string SpriteName
    {
        get => _spriteName;
        set => _spriteName = value;
    }

    /// <summary>The place of its picture in the atlas; 0 when that has no such one.</summary>
    public int SpriteId
    {
        get => Alive(_spriteAtlas) ? Math.Max(0, _spriteAtlas.Sprites.IndexOf(_spriteName)) : 0;
        set
        {
            // An index outside the atlas, or one set without an atlas, is ignored and the old name
            // stays.
            if (Alive(_spriteAtlas) && value >= 0 && value < _spriteAtlas.SpriteCount)
            {
                _spriteName = _spriteAtlas.Sprites[value];
            }
        }
    }

    public bool TriggerEvent
    {
        get => _triggerEvent;
        set => _triggerEvent = value;
    }

    public string EventInfo
    {
        get => _eventInfo;
        set => _eventInfo = value;
    }

    public int EventInt
    {
        get => _eventInt;
        set => _eventInt = value;
    }

    public float EventFloat
    {
        get => _eventFloat;
        set => _eventFloat = value;
    }

    /// <summary>
    /// Every field is listed by hand, so a new one must be added on both sides. Both frames then
    /// refer to the same atlas.
    /// </summary>
    public void CopyFrom(RodedSpriteAnimationFrame other)
        => (_spriteAtlas, _spriteName, _triggerEvent, _eventInfo, _eventInt, _eventFloat)
            = (other._spriteAtlas, other._spriteName, other._triggerEvent, other._eventInfo, other._eventInt, other._eventFloat);
}
