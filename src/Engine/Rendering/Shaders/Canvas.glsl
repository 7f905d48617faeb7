// Pictures of canvases. Their first row is the upper one, their colours are multiplied with the opacity.
uniform sampler2D _MainTex;
uniform float _Depth;

// As deep in a camera's picture as the canvas stands.
#pass Canvas depth=keep cull=none
#vertex
void main() {
    uv = _Position.xy * vec2(0.5, -0.5) + 0.5;
    gl_Position = vec4(_Position.xy, _Depth, 1);
}
#fragment
void main() {
    color = texture(_MainTex, uv);
}

// Over all cameras.
#pass Interface
#fragment
void main() {
    color = texture(_MainTex, vec2(uv.x, 1 - uv.y));
}
