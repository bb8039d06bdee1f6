// What something will be: its outline glows, and lines of light wander up over it.
color _Color #5cc6ff
blend Alpha

surface:
void surface(inout Surface s)
{
    float edge = pow(1.0 - abs(dot(normalize(s.normal), normalize(u_eye - v_world))), 2.0);
    float lines = smoothstep(0.25, 0.75, abs(fract(v_world.y * 3.5 - u_time * 0.5) * 2.0 - 1.0));
    s.color = mix(_Color.rgb, vec3(1.0), edge * 0.6);
    // Who stands in it sees through it.
    s.alpha = _Color.a * saturate(0.38 + lines * 0.2 + edge * 0.7) * smoothstep(2.5, 7.5, g_distance);
    s.lit = 0.0;
    s.haze = 0.3;
}
