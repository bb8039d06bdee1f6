/*
 * Walks a CommandInvoker through doing, undoing and redoing, with commands from Paint that read
 * and write the test's own _colour through a getter and a setter.
 */
using System;
using Roded.Commands;

namespace Roded.Tests.Commands;

public sealed class CommandInvokerTests
{
    private string _colour = "white";

    [Fact]
    public void What_was_done_is_taken_back_and_done_again()
    {
        var invoker = new CommandInvoker();
        Assert.Null(invoker.RevertPrevious());
        Assert.Null(invoker.ExecuteNext());
        invoker.Execute(Paint("red"));
        invoker.Execute(Paint("blue"));
        invoker.RevertPrevious();
        Assert.Equal("red", _colour);
        // Changed behind the invoker's back: ExecuteNext must note the old value afresh, so that
        // the undo after it leads to green and not to red.
        _colour = "green";
        invoker.ExecuteNext();
        Assert.Equal(("blue", false), (_colour, invoker.HasNext));
        invoker.RevertPrevious();
        Assert.Equal("green", _colour);
        // A new command after an undo drops the blue one that could have been redone.
        invoker.Execute(Paint("black"));
        Assert.Equal((false, true), (invoker.HasNext, invoker.HasPrevious));
        invoker.Clear();
        Assert.Equal((false, false), (invoker.HasNext, invoker.HasPrevious));
        Assert.Throws<ArgumentNullException>("command", () => invoker.Execute(null));
        Assert.Throws<ArgumentNullException>("receiver", () => new SetPrivateValueCommand<object, int>(null, 1, null, null));
    }

    private SetPrivateValueCommand<object, string> Paint(string colour) => new(this, colour, () => _colour, value => _colour = value);
}
