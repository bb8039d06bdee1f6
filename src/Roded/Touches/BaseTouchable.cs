using Engine.Objects;
using Roded.Patterns.Observer;

namespace Roded.Touches;

public enum BaseTouchableState
{
    IsActive = 0,
    IsDeactive = 1,
}

/// <summary>The base of all things in the world that can be touched.</summary>
public class BaseTouchable : Subject
{
    public BaseTouchableState State = BaseTouchableState.IsActive;

    [Authored]
    private bool _isActive = true;

    /// <summary>Keeps <see cref="SetActive"/> from changing anything.</summary>
    public bool ActiveStateOverride;

    public int GroupKey = -1;
    public int ObjKey = -1;

    private bool _isTouchLocked;

    public bool IsActive
    {
        get => _isActive;
        set => _isActive = value;
    }

    public bool IsTouchLocked
    {
        get => _isTouchLocked;
        set => _isTouchLocked = value;
    }

    public void SetActive(bool isActive)
    {
        if (!ActiveStateOverride)
        {
            _isActive = isActive;
        }
    }

    public bool IsActiveStateOverride() => ActiveStateOverride;

    public void SetActiveStateOverride(bool isOverridden) => ActiveStateOverride = isOverridden;

    public int GetObjKey() => ObjKey;

    public void SetObjKey(int key) => ObjKey = key;

    public int GetGroupKey() => GroupKey;

    public void SetGroupKey(int key) => GroupKey = key;
}
