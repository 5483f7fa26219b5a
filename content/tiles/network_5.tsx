<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="network_5" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="light" type="color" value="#706068"/>
 </properties>
 <image source="../../made/tiles/network_5.png" width="256" height="1664"/>
</tileset>
