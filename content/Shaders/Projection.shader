// Something made of light: what is dark in it has one colour, what is bright another, and lines wander up over it.
color _Dark_Color #2d62d8
color _Light_Color #a8f6ff
blend Alpha
depth write

surface:
void surface(inout Surface s)
{
    float edge = pow(1.0 - abs(dot(normalize(s.normal), normalize(u_eye - v_world))), 2.0);
    float lines = smoothstep(0.3, 0.7, abs(fract(v_world.y * 5.0 - u_time * 0.7) * 2.0 - 1.0));
    float bright = dot(s.color, vec3(0.3, 0.6, 0.1));
    s.color = mix(_Dark_Color.rgb, _Light_Color.rgb, saturate(bright * bright * 1.05 + edge * 0.5 + lines * 0.08));
    s.alpha = saturate(0.78 + lines * 0.12 + edge * 0.2);
    s.lit = 0.0;
    s.haze = 0.3;
}
