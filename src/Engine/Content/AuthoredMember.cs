using System;
using System.Reflection;
using Engine.Objects;

namespace Engine.Content;

/// <summary>One field or property that content may fill, by the name it has in the code.</summary>
public sealed class AuthoredMember
{
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? _property;
    // Most are never touched. Two threads may both make one, which does no harm.
    private PropertyAccess? _access;

    private AuthoredMember(MemberInfo member)
    {
        _field = member as FieldInfo;
        _property = member as PropertyInfo;
        Name = member.Name;
        ContentName = (CodeMarks.Has<AuthoredAttribute>(member) ? member.GetCustomAttribute<AuthoredAttribute>()!.ContentName : null) ?? (Name.StartsWith("m_", StringComparison.Ordinal) ? Name[2..] : Name.TrimStart('_'));
        Type = _field?.FieldType ?? _property!.PropertyType;
        Info = member;
        IsNeeded = CodeMarks.Has<NeededAttribute>(member);
    }

    public string Name { get; }

    /// <summary>The name in content. The name in the code is also accepted.</summary>
    public string ContentName { get; }

    public Type Type { get; }

    /// <summary>The component can't work without this value.</summary>
    public bool IsNeeded { get; }

    /// <summary>Gives access to the attributes.</summary>
    public MemberInfo Info { get; }

    // Null for fields.
    private PropertyAccess? Access => _access ??= _property is null ? null : PropertyAccess.To(_property);

    public object? Get(object target) => _field is not null ? _field.GetValue(target) : Access is { } access ? access.Get(target) : _property!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (_field is not null)
        {
            _field.SetValue(target, value);
        }
        else if (Access?.TrySet(target, value) is not true)
        {
            _property!.SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }

    /// <summary>Hands one's value to another as it is.</summary>
    internal void Share(object from, object to)
    {
        if (Access is { } access)
        {
            access.Share(from, to);
        }
        else
        {
            Set(to, Get(from));
        }
    }

    internal static AuthoredMember? From(MemberInfo member)
    {
        var marked = CodeMarks.Has<AuthoredAttribute>(member);
        return member switch
        {
            // The type comes last: asking for it loads it.
            FieldInfo { IsStatic: false, IsInitOnly: false } field when (marked || (field.IsPublic && !CodeMarks.Has<NotAuthoredAttribute>(field)))
                && !typeof(Delegate).IsAssignableFrom(field.FieldType) => new AuthoredMember(field),
            PropertyInfo { CanRead: true, CanWrite: true } when marked => new AuthoredMember(member),
            _ => null,
        };
    }
}
