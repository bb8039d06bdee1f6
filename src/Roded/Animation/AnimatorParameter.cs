/*
 * Keeps a parameter's name together with its hash, so that it can be passed wherever an animator
 * call expects the number.
 */
using System;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation;

/// <summary>Names a parameter of an animator, and asks for it by its number.</summary>
public sealed class AnimatorParameter
{
    private string _name = "";

    public AnimatorParameter()
    {
    }

    public AnimatorParameter(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        Name = name;
    }

    [Authored]
    public string Name
    {
        get => _name;
        // The hash is worked out here once, and later reads of it cost no hashing.
        set => (_name, Hash) = (value, Animator.Hash(value));
    }

    public int Hash { get; private set; }

    public static implicit operator int(AnimatorParameter parameter)
    {
        ArgumentNullException.ThrowIfNull(parameter);
        return parameter.Hash;
    }
}
