using System;

namespace ZARQ.WorldObjects;

/// <summary>On a part that itself tells when the activity of its thing is over, so that no state has to say <c>isDone</c>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class EndsActivityAttribute : Attribute;
