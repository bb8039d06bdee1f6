/*
 * Evaluates a formula in two passes. ConvertInfixToPostfix reorders the text with a stack of
 * waiting operators, and EvaluatePostFix then works through the result with a stack of numbers.
 * The passes are tied by their format: a space follows each number and operator, and the second
 * pass needs it to end a number and to tell a sign from a subtraction. The methods are static and
 * share no state.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using Engine;

namespace Roded.Mathematics;

/// <summary>Works out short sums written as text, such as a formula in a configuration.</summary>
public class MathEvaluator
{
    public static float EvaluateEquation(string equation) => EvaluatePostFix(ConvertInfixToPostfix(equation));

    /// <summary>Puts each operator behind its numbers, a space after every piece. Commas are read as points.</summary>
    public static string ConvertInfixToPostfix(string infix)
    {
        var output = new StringBuilder();
        var number = new StringBuilder();
        var operators = new Stack<char>();
        var last = '\0';

        void Write(char op) => output.Append(op).Append(' ');
        void EndNumber()
        {
            if (number.Length > 0)
            {
                output.Append(number).Append(' ');
                number.Clear();
            }
        }

        foreach (var c in infix.Replace(',', '.'))
        {
            // Skipped before last is set, so in "(1 + 2) - 3" the minus still finds the bracket
            // before it.
            if (c == ' ')
            {
                continue;
            }
            // A minus is a sign when no number has begun and no bracket has just closed: "2*-3"
            // gives "2 -3 * ", while in "5-3" and "(1+2)-3" it subtracts.
            if (char.IsAsciiDigit(c) || c == '.' || (c == '-' && number.Length == 0 && last != ')'))
            {
                number.Append(c);
            }
            else
            {
                EndNumber();
                if (c == '(')
                {
                    operators.Push(c);
                }
                else if (c == ')')
                {
                    while (operators.Count > 0 && operators.Peek() != '(')
                    {
                        Write(operators.Pop());
                    }
                    // Drops the opening bracket, which isn't written out. TryPop lets a closing
                    // bracket without a partner pass.
                    operators.TryPop(out _);
                }
                else if (IsValidOperator(c))
                {
                    // Operators of equal rank are written at once, which makes them count from the
                    // left: "8-3-2" becomes "8 3 - 2 - ", which is 3. In "2+3*4" the plus waits,
                    // giving "2 3 4 * + ".
                    while (operators.Count > 0 && operators.Peek() != '(' && ComparePrecedence(operators.Peek(), c))
                    {
                        Write(operators.Pop());
                    }
                    operators.Push(c);
                }
            }
            last = c;
        }
        EndNumber();
        while (operators.Count > 0)
        {
            Write(operators.Pop());
        }
        return output.ToString();
    }

    /// <summary>
    /// Even the last number needs a space behind it, because a number is pushed when the character
    /// after it is read. Text that leaves no value on the stack makes Pop throw.
    /// </summary>
    public static float EvaluatePostFix(string postfix)
    {
        var values = new Stack<float>();
        var token = new StringBuilder();
        for (var i = 0; i < postfix.Length; i++)
        {
            var c = postfix[i];
            // A minus with a space or nothing behind it is an operator; directly before another
            // character it is a sign.
            if (char.IsAsciiDigit(c) || c == '.' || (c == '-' && token.Length == 0 && i + 1 < postfix.Length && postfix[i + 1] != ' '))
            {
                token.Append(c);
                continue;
            }
            if (token.Length > 0)
            {
                if (float.TryParse(token.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var value))
                {
                    values.Push(value);
                }
                else
                {
                    EngineLog.Error("Equation invalid: " + token + " is not a float!");
                }
                token.Clear();
            }
            if (IsValidOperator(c))
            {
                // The right operand was pushed last and so comes off first: "7 2 - " pops 2, then
                // 7, and gives 5.
                float next = values.Pop(), previous = values.Pop();
                values.Push(ApplyOperator(next, previous, c));
            }
        }
        return values.Pop();
    }

    /// <summary>Whether the operator on top of the stack is written before the next one is put on it.</summary>
    public static bool ComparePrecedence(char top, char next) => top switch
    {
        '*' or '/' => next != '^',
        '+' or '-' => next is not ('*' or '/' or '^'),
        _ => true,
    };

    /// <param name="operandNext">The right one of the two numbers.</param>
    public static float ApplyOperator(float operandNext, float operandPrevious, char op)
    {
        switch (op)
        {
            case '*':
                return operandNext * operandPrevious;
            case '+':
                return operandNext + operandPrevious;
            case '-':
                return operandPrevious - operandNext;
            // The error is logged, but the evaluation goes on with -1 as the quotient.
            case '/' when operandNext == 0:
                EngineLog.Error("Divide by Zero!!! Common!");
                return -1;
            case '/':
                return operandPrevious / operandNext;
            case '^':
                return MathF.Pow(operandPrevious, operandNext);
            default:
                return -1;
        }
    }

    public static bool IsValidOperator(char op) => op is '*' or '+' or '-' or '/' or '^';
}
