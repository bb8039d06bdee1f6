// A flower of light in the sky: two rings of sparks with tails.
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    vec2 at = v_uv0.xy * 2.0 - 1.0;
    float away = length(at);
    float round = atan(at.y, at.x) / 6.2831853;
    float sparks = 0.0;
    for (int ring = 0; ring < 2; ring++)
    {
        float count = ring == 0 ? 16.0 : 9.0, reach = ring == 0 ? 0.86 : 0.5;
        float aside = abs(fract(round * count + float(ring) * 0.5) - 0.5) / count * 6.2831853 * away;
        float head = 1.0 - smoothstep(0.0, 0.075, length(vec2(aside, away - reach)));
        float tail = (1.0 - smoothstep(0.0, 0.028, aside)) * smoothstep(reach - 0.5, reach, away) * step(away, reach);
        sparks += head + tail * 0.6;
    }
    s.color = mix(s.color, vec3(1.0), saturate(sparks - 0.85) * 0.5);
    s.alpha *= saturate(sparks);
    s.lit = 0.0;
    s.haze = 0.0;
}
